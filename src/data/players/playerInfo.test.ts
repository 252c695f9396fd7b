/*
 * Tests the way of a player card from the raw answer to what callers see: first the pure
 * conversion and the rule for ignoring a result, then the store with its fetching. The store tests
 * run on fake timers and a faked card service whose streams stay open until the test feeds and
 * ends them. A test therefore asks for players, lets the batch go out, and plays the server
 * through `calls`.
 */
import type { PlayerCard, PlayerPersona } from '#/bridge/socialGraph';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { Infer } from '#/schema/t';
import { signInState, Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { PlayerNetworkId } from '../playerIdentity';
import { transformToPlayerInfoList } from './PlayerInfo';
import { getPlayerInfo } from './playerInfoAccessors';
import { initPlayerInfoStore, orvelPlayerCommonInfoState } from './playerInfoState';
import { shouldPlayerInfoBeIgnored } from './playerInfoUpdater';

/**
 * Without `lastAuth` the persona has no sign-in date, so its record never reaches the common info
 * map.
 */
function persona(network: PlayerNetworkId, name = 'Ada', lastAuth?: number): Infer<typeof PlayerPersona> {
  return {
    displayName: { value: name },
    personaId: { id: `${network}-persona` },
    playerNetworkId: { id: network },
    lastAuthDate: lastAuth === undefined ? undefined : { seconds: lastAuth, nanos: 0 },
  };
}

/**
 * Only one avatar comes with the card, so `small` is set and `medium` stays undefined in the
 * records.
 */
function card(id: string, ...personas: PlayerCard['personas']): PlayerCard {
  return { playerId: { id }, personas, avatarUrls: [{ value: 'small.png' }] };
}

test('a card becomes a record for each persona, and one for its error', () => {
  // The Steam name loses its suffix, so 'Ada#12' becomes 'Ada'. The Nintendo id 'nx:1f' is cut at
  // the colon and read as hexadecimal: 1 * 16 + 15 = 31. The error comes last, as a nameless
  // record on the account's own network.
  const records = transformToPlayerInfoList({
    ...card('7', persona(PlayerNetworkId.Steam, 'Ada#12'), {
      ...persona(PlayerNetworkId.Nintendo),
      firstPartyUid: { value: 'nx:1f' },
    }),
    errorDetail: { reason: 'partial' },
  });
  expect(records).toMatchObject([
    {
      tovakPlayerId: 'ORVEL|7|STEAM',
      displayName: 'Ada',
      displayNameLowerCase: 'ada',
      avatarUrls: { small: 'small.png' },
    },
    { tovakPlayerId: 'ORVEL|7|NINTENDO', firstPartyPlayerId: '31' },
    { tovakPlayerId: 'ORVEL|7|ORVEL', displayName: '', errorDetail: { reason: 'partial' } },
  ]);
});

// Columns are the known fields, the received fields, and whether the received ones are ignored.
// Equal dates are accepted, so a fresh fetch can still update a player who has not signed in
// since. The missing first-party id outweighs the later date, 9 against 5, because it is checked
// first.
test.each([
  ['an earlier sign-in', { lastAuthDate: 5 }, { lastAuthDate: 4 }, true],
  ['the same sign-in', { lastAuthDate: 5 }, { lastAuthDate: 5 }, false],
  ['an unknown sign-in', { lastAuthDate: 5 }, {}, true],
  ['a missing first-party id', { firstPartyPlayerId: '1', lastAuthDate: 5 }, { lastAuthDate: 9 }, true],
  ['an error', {}, { errorDetail: {} }, true],
])('%s of a known player', (_name, known, received, isIgnored) => {
  const base = { orvelPlayerId: '7', playerNetworkId: PlayerNetworkId.Orvel, tovakPlayerId: 'ORVEL|7|ORVEL' };
  const named = { ...base, displayName: 'Ada', displayNameLowerCase: 'ada' };
  expect(
    shouldPlayerInfoBeIgnored({ data: { ...named, ...known } }, { data: { ...named, ...received } }),
  ).toBe(isIgnored);
});

describe('the store', () => {
  // Every call to either method, in order, with the account ids it asked for and the stream it was
  // given.
  const calls: { name: string; ids: string[]; stream: BaseStream<unknown> }[] = [];
  let tolva: Tolva;

  beforeEach(() => {
    // The fake clock has to be in place before a store is made, since batching and waiting both
    // run on timers.
    jest.useFakeTimers();
    calls.length = 0;
    tolva = new Tolva();
    tolva.addExternalSingletonState(metricClientState, { addEvent: jest.fn() } as unknown as MetricClient);
    // Nothing is answered here: the stream stays silent until a test triggers its data and its
    // end.
    const answer = (name: string) => (request: { playerIds?: ({ id?: string } | undefined)[] }) => {
      const stream = new BaseStream<never>();
      calls.push({ name, ids: (request.playerIds ?? []).map((player) => player?.id ?? ''), stream });
      return stream;
    };
    tolva.addExternalSingletonState(
      tovakBindingsState,
      fakeBindings({
        PlayerCardService: {
          BatchGetPlayerCards: answer('general'),
          BatchGetFriendsPlayerCards: answer('friends'),
        },
      }),
    );
  });
  afterEach(() => jest.useRealTimers());

  test('fetches a player’s card on demand, which fills every persona', async () => {
    const store = initPlayerInfoStore(tolva);
    const player = getPlayerInfo(tolva, 'ORVEL|7|ORVEL');
    getPlayerInfo(tolva, '1P|abc|PSN');
    // The strategies gather ids for 10 ms, so after this the one batch has gone out.
    await jest.advanceTimersByTimeAsync(10);
    calls[0]?.stream.data.trigger(
      card('7', persona(PlayerNetworkId.Orvel, 'Ada', 5), persona(PlayerNetworkId.Xbox, 'Ada X', 9)),
    );
    calls[0]?.stream.end.trigger();
    // The id '1P|abc|PSN' belongs to no account that could be asked for, so only '7' is in the
    // request.
    expect(calls.map(({ name, ids }) => [name, ids])).toEqual([['general', ['7']]]);
    expect(player.data?.displayName).toBe('Ada');
    // The Xbox persona was never asked for, yet it came with the card. The order is that of
    // `supportedPlayerInfoNetworks`, not that of the card.
    expect(store.findByOrvelPlayerId('7').map(({ id }) => id)).toEqual(['ORVEL|7|ORVEL', 'ORVEL|7|XBOX']);
    // The Xbox sign-in at 9 is later than the account's at 5.
    expect(tolva.get(orvelPlayerCommonInfoState).get('7')?.mostRecentlyLoggedInTovakPlayerId).toBe(
      'ORVEL|7|XBOX',
    );
  });

  test('shows a player on a network that cards don’t tell of by their account', async () => {
    initPlayerInfoStore(tolva);
    // The store swaps this id for 'ORVEL|7|ORVEL', so the fragment returned is that of the
    // account.
    const player = getPlayerInfo(tolva, 'ORVEL|7|GOOGLE_PLAY');
    await jest.advanceTimersByTimeAsync(10);
    calls[0]?.stream.data.trigger(card('7', persona(PlayerNetworkId.Orvel)));
    calls[0]?.stream.end.trigger();
    expect(player.data?.displayName).toBe('Ada');
  });

  test('shows a player one of whose personas has no name', async () => {
    initPlayerInfoStore(tolva);
    const player = getPlayerInfo(tolva, 'ORVEL|7|ORVEL');
    await jest.advanceTimersByTimeAsync(10);
    // Such a persona fails validation and is dropped alone, before its name is read; the rest of
    // the card still counts.
    const nameless = { ...persona(PlayerNetworkId.Nintendo), displayName: undefined };
    calls[0]?.stream.data.trigger(card('7', nameless, persona(PlayerNetworkId.Orvel)));
    calls[0]?.stream.end.trigger();
    expect(player.data?.displayName).toBe('Ada');
  });

  test('gives friends once all their cards have settled, though one is missing', async () => {
    const store = initPlayerInfoStore(tolva);
    const callback = jest.fn();
    store.fetchPlayerInfosForFriends(['7', '8'], callback);
    await jest.advanceTimersByTimeAsync(10);
    calls[0]?.stream.data.trigger(card('7', persona(PlayerNetworkId.Orvel)));
    await jest.advanceTimersByTimeAsync(10);
    // Player 8 is still on its way, so the wait has not settled.
    expect(callback).not.toHaveBeenCalled();
    calls[0]?.stream.end.trigger();
    // Long enough to show that the wait is over: a further fetch or progress report would show up
    // in the counts below.
    await jest.advanceTimersByTimeAsync(60_000);
    expect(callback).toHaveBeenCalledTimes(1);
    // The fragment of player 8 is handed over too, though it holds no card.
    expect(callback).toHaveBeenCalledWith([store.get('ORVEL|7|ORVEL'), store.get('ORVEL|8|ORVEL')]);
    // Ids that somebody waits for are left out of the general list, so the other call is never
    // made for them.
    expect(calls.map(({ name }) => name)).toEqual(['friends']);
  });

  test('forgets one user’s players, and calls nobody back about them', async () => {
    const store = initPlayerInfoStore(tolva);
    const callback = jest.fn();
    store.fetchPlayerInfosForFriends(['7'], callback);
    await jest.advanceTimersByTimeAsync(10);
    tolva.get(signInState).end();
    initPlayerInfoStore(tolva);
    // A late answer to the ended user's request must neither fill the old store nor wake the
    // callback.
    calls[0]?.stream.data.trigger(card('7', persona(PlayerNetworkId.Orvel)));
    await jest.advanceTimersByTimeAsync(60_000);
    expect(callback).not.toHaveBeenCalled();
    expect(store.findByOrvelPlayerId('7')).toEqual([]);
    expect(calls).toHaveLength(1);
  });
});
