/*
 * Checks how the service's answer about invitations becomes contexts: first the pairing of answers
 * with requests by their places, then the reading of the texts inside a single answer. Small
 * helpers build the wire shapes by hand, so no store or server is involved.
 */
import { PlayerNetworkId } from '#/data/playerIdentity';
import type { FriendRequest } from '../requests/FriendRequest';
import { getSharedEntitlementsTelemetryContext, toInviteContext } from './InviteContext';
import { transformInviteContextResponse } from './inviteContexts';

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());
afterEach(() => jest.restoreAllMocks());

/**
 * The tests look at the account id alone; the other fields satisfy the type.
 */
const aRequest = (orvelPlayerId: string): FriendRequest => ({
  orvelPlayerId,
  createTimeMs: 0,
  sourcePlayerNetworkId: PlayerNetworkId.Orvel,
  targetPlayerNetworkId: PlayerNetworkId.Orvel,
});
/**
 * The country doubles as a label that shows which answer a request received.
 */
const contextOf = (country: string) => ({
  structValue: { fields: { install_country: { stringValue: country } } },
});
const actionWith = (...countries: string[]) => ({
  track: { trackingTag: 'tag' },
  actions: { invite_ui_context: { listValue: { values: countries.map(contextOf) } } },
});

// With two requests, a single answer leaves pax without a context, and a third answer, Fiji, has
// no request to belong to. Two actions give nothing, because a place would then be ambiguous.
test.each([
  ['fewer answers than requests', [actionWith('Canada')], ['north Canada']],
  ['more answers than requests', [actionWith('Canada', 'Peru', 'Fiji')], ['north Canada', 'pax Peru']],
  ['two actions', [actionWith('Canada'), actionWith('Peru')], []],
  ['no action', [], []],
])('reasons belong to requests by their places: %s', (_, actions, expected) => {
  const triggers = [{ triggerId: '3675', actions }];
  const contexts = transformInviteContextResponse({ triggers }, [aRequest('north'), aRequest('pax')]);
  expect(contexts.map((context) => `${context.orvelPlayerId} ${context.localizedInstallCountry}`)).toEqual(
    expected,
  );
});

test('common games come newest first, with their modes; other entries are none', () => {
  // Times are in seconds here and in milliseconds in the result, so 5 becomes 5000. The key
  // new_mode gives the mode of the game new, and odd is dropped because its value is no number.
  const shared_entitlement = JSON.stringify({ old: 1, new: 5, new_mode: 'Cup', odd: 'text' });
  // The games are JSON text inside JSON text here, so they are encoded twice.
  const telemetry = JSON.stringify({ install_country: 'CA', shared_entitlement });
  const context = toInviteContext('north', { shared_entitlement, telemetry });
  expect(context.sharedEntitlements).toEqual([
    { productId: 'new', timestampMs: 5000, localizedGameModeName: 'Cup' },
    { productId: 'old', timestampMs: 1000, localizedGameModeName: undefined },
  ]);
  expect(context.telemetryInfo).toMatchObject({ location: 'CA', game_mode: 'Cup' });
  expect(getSharedEntitlementsTelemetryContext(context)).toEqual({
    first_shared_entitlement: 'new',
    second_shared_entitlement: 'old',
  });
});

test('texts that are no JSON cost only what they would have told', () => {
  // The first text doesn't parse at all, while the second parses but is a list without the
  // expected fields. The plain language text must survive both.
  const context = toInviteContext('north', {
    shared_entitlement: '{',
    telemetry: '[]',
    first_language: 'English',
  });
  expect(context).toMatchObject({
    sharedEntitlements: [],
    telemetryInfo: { brannic: 'north' },
    localizedFirstLanguage: 'English',
  });
});
