/*
 * Tests the sign-in from the bridge's answers to the user that readers see, with seedUser as the
 * store's seed strategy. Identity answers come at once, while player cards come through streams
 * the test feeds or leaves silent. Fake timers stand in for the waits and retries, and the network
 * parts are replaced by fake bindings.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { PersonaInfo, type TokenInfo } from '#/proto/native/identity/identity';
import { signInState, Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { seedUser } from './seedUser';
import { getUser, getUserPlayerInfo, userFragmentStoreState } from './userState';

const personaInfo = PersonaInfo.fromPartial({
  personaId: 'p',
  displayName: 'Juno',
  devicePlatformId: { id: 'ps5' },
  playerNetworkId: { id: 'xbox' },
});

/**
 * A persona as it appears on a player card, where ids and names are wrapped in objects, unlike in
 * personaInfo above.
 */
function persona(network: string) {
  return { displayName: { value: 'Juno' }, personaId: { id: 'p' }, playerNetworkId: { id: network } };
}

function setUp(personaAnswer: unknown = personaInfo) {
  const tolva = new Tolva();
  const cards: BaseStream<never>[] = [];
  // The null productId and the missing accessToken are deliberate: the schema must let both pass.
  const tokenInfo = { userId: '7', productId: null } as unknown as TokenInfo;
  tolva.addExternalSingletonState(metricClientState, { addEvent: jest.fn() } as unknown as MetricClient);
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Identity: {
        getTokenInfo: () => Promise.resolve({ tokenInfo }),
        getPersonaInfo: () => Promise.resolve({ personaInfo: personaAnswer as PersonaInfo }),
      },
      PlayerCardService: {
        // Each request leaves an open stream in cards, so a test can answer late, or count the
        // requests made.
        BatchGetPlayerCards: () => {
          const stream = new BaseStream<never>();
          cards.push(stream);
          return stream;
        },
      },
    }),
  );
  const store = tolva.get(userFragmentStoreState);
  // Setting the strategy starts the sign-in, so it is already under way when setUp returns.
  store.setSeedStrategy({ fetch: () => seedUser(tolva) });
  return { tolva, cards, store };
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.useRealTimers());

test('the user is known with the personas of their card', async () => {
  const { tolva, cards } = setUp();
  await jest.advanceTimersByTimeAsync(10);
  const card = { playerId: { id: '7' }, personas: [persona('XBOX'), persona('ORVEL')] };
  cards[0]?.data.trigger(card as never);
  cards[0]?.end.trigger();
  await jest.advanceTimersByTimeAsync(0);
  // The id 'xbox' is mapped to 'XBOX', while 'ps5' comes out as 'UNKNOWN'. The account's own
  // persona is expected first, although the card lists it second.
  expect(getUser(tolva).data).toMatchObject({
    tokenInfo: { userId: '7', productId: undefined },
    personaInfo: { devicePlatformId: 'UNKNOWN', playerNetworkId: 'XBOX' },
    tovakPlayerId: 'ORVEL|7|ORVEL',
    personas: [{ tovakPlayerId: 'ORVEL|7|ORVEL' }, { tovakPlayerId: 'ORVEL|7|XBOX' }],
  });
  expect(getUserPlayerInfo(tolva)?.data?.displayName).toBe('Juno');
  // Signing out must clear both the user and the player info that is looked up through the user.
  tolva.get(signInState).end();
  expect(getUser(tolva)).toMatchObject({ uninitialized: true });
  expect(getUserPlayerInfo(tolva)).toBeUndefined();
});

test('a card that comes after the sign-in still gives the user their persona', async () => {
  const { tolva, cards } = setUp();
  // Longer than seedUser waits for the card, so the user is known here but has no personas to
  // show.
  await jest.advanceTimersByTimeAsync(16_100);
  expect(getUser(tolva).data?.personas).toEqual([]);
  // No new sign-in is needed: the record keeps the ids of personas still to load, and userState
  // shows them once they have.
  cards[0]?.data.trigger({ playerId: { id: '7' }, personas: [persona('ORVEL')] } as never);
  await jest.advanceTimersByTimeAsync(100);
  expect(getUser(tolva).data?.personas).toMatchObject([{ personaId: 'p' }]);
});

test('an answer without a name fails the sign-in', async () => {
  // A number for the name breaks the schema, and the error has to reach the store's fragment.
  const { store } = setUp({ ...personaInfo, displayName: 5 });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(store.get()).toMatchObject({ data: undefined, error: { name: 'ValidationError' } });
});

test('what could not be answered is asked for again', async () => {
  const { tolva, store } = setUp();
  const { Identity } = tolva.get(tovakBindingsState);
  // Rejects a single call, after which the fake answers as before. The strategy is set again below
  // so that a fresh fetch meets the rejection and has to be repeated.
  jest.spyOn(Identity, 'getPersonaInfo').mockRejectedValueOnce(new Error('offline'));
  store.setSeedStrategy({ fetch: () => seedUser(tolva) });
  await jest.advanceTimersByTimeAsync(20_000);
  expect(getUser(tolva).data?.tokenInfo.userId).toBe('7');
});

test('whoever signs out while signing in has no card fetched', async () => {
  const { tolva, cards } = setUp();
  // Comes before the clock has moved, while the session is still being fetched. seedUser has to
  // notice this before it turns to the player cards.
  tolva.get(signInState).end();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(cards).toHaveLength(0);
});
