/*
 * Checks, with the clock held at NOW, which quick message getTrayKey offers replies to for each
 * mix of newest and picked message.
 */
import { MessageType } from '#/proto/rtm/v1/rtm';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import type { TovakMessage } from '../messages/TovakMessage';
import { aMessage } from '../testing/aMessage';
import { getTrayKey } from './trayKey';

const NOW = Date.UTC(2026, 0, 10);
/**
 * Repeats the unexported limit of trayKey.ts, 64,800,000 ms; a change there needs the same change
 * here, or a boundary row fails.
 */
const AGE_LIMIT_MS = 18 * 60 * 60_000;

const text = aMessage(1, { messageCreatedMs: NOW });
const quick: TovakMessage = {
  ...text,
  messageType: MessageType.QUICK_MESSAGE,
  quickMessageKey: QuickMessageKey.GG,
};

beforeEach(() => jest.useFakeTimers({ now: NOW }));
afterEach(() => jest.useRealTimers());

// The columns are title, newest, focused and expected key. Age is NOW minus messageCreatedMs, so
// exactly 18 hours still passes and one millisecond more gives the greeting.
test.each<[string, TovakMessage | undefined, TovakMessage | undefined, QuickMessageKey | undefined]>([
  ['nothing was said yet', undefined, undefined, QuickMessageKey.HEY_THERE],
  ['a quick message is answered', quick, undefined, QuickMessageKey.GG],
  ['the user spoke last', { ...quick, isReceived: false }, undefined, undefined],
  ['free text has no replies', text, undefined, undefined],
  ['18 hours are no new day', { ...text, messageCreatedMs: NOW - AGE_LIMIT_MS }, undefined, undefined],
  [
    'after more, a greeting, whoever spoke',
    { ...text, isReceived: false, messageCreatedMs: NOW - AGE_LIMIT_MS - 1 },
    undefined,
    QuickMessageKey.HEY_THERE,
  ],
  ['a picked message wins over the newest', text, quick, QuickMessageKey.GG],
  ['a picked text has no replies', quick, text, undefined],
])('%s', (_, newest, focused, expected) => expect(getTrayKey(newest, focused)).toBe(expected));
