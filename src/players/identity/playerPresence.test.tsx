/*
 * Runs chooseFirstOnlinePresence on short lists of made-up presences and tells by session id which
 * one it picked.
 */
import type { TovakPresence } from '#/presence/TovakPresence';
import { chooseFirstOnlinePresence } from './playerPresence';

/**
 * The cast allows flags to be left out; undefined then counts as false in the choice.
 */
const presence = (sessionId: string, state: Partial<TovakPresence>) =>
  ({ sessionId, ...state }) as TovakPresence;

const offline = presence('offline', {});
const reachable = presence('reachable', { isReachable: true, isMobile: true });
const phone = presence('phone', { isOnline: true, isMobile: true });
const pcApp = presence('pcApp', { isOnline: true, isLanthe: true });
const console_ = presence('console', { isOnline: true });

// Order decides only between phone and PC app: neither passes the search for a console, so the
// first one online is taken.
test.each([
  ['a console wins over a phone that comes first', [phone, console_], 'console'],
  ['a console wins over the PC app', [pcApp, console_], 'console'],
  ['the first of phone and PC app', [pcApp, phone], 'pcApp'],
  ['online wins over reachable', [reachable, phone], 'phone'],
  ['reachable wins over offline', [offline, reachable], 'reachable'],
  ['offline is never shown', [offline], undefined],
])('%s', (_, presences, expected) => {
  expect(chooseFirstOnlinePresence(presences)?.sessionId).toBe(expected);
});
