import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { orvelPlayerCommonInfoState } from '#/data/players/playerInfoState';
import { Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import { friendRecosOrvelPlayerIdsState } from './extraPlayers';
import { followExtraPlayers } from './followExtraPlayers';
import { presenceFragmentStoreState, type PresenceFragmentStore } from './PresenceFragmentStore';
import { getPresence } from './presenceLookups';
import { presenceSessionInitializedState } from './presenceSession';
import type { TovakPresence } from './TovakPresence';

let tolva: Tolva;
let store: PresenceFragmentStore;
let calls: string[];

const session = (orvelPlayerId: string, isOnline = true) =>
  ({
    sessionId: `s${orvelPlayerId}`,
    tovakPlayerId: `ORVEL|${orvelPlayerId}|PSN`,
    isOnline,
    isOrvelPresence: true,
  }) as TovakPresence;

function openStream(...records: TovakPresence[]) {
  const stream = new BaseStream<TovakPresence>();
  const release = store.setValidatedStream(stream);
  for (const record of records) stream.data.trigger(record);
  return { stream, release };
}

const who = () => store.get().data?.keys();
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  jest.useFakeTimers();
  calls = [];
  const record = (name: string) => (request: { targetPlayerIds?: ({ id?: string } | undefined)[] }) => {
    calls.push([name, ...(request.targetPlayerIds ?? []).map((player) => player?.id)].join(' '));
    return Promise.resolve({});
  };
  tolva = new Tolva();
  const service = {
    hasPresenceSession: () => ({ hasSession: true }),
    subscribeToFriendsPresence: record('friends'),
    subscribeToPlayersPresence: record('follow'),
    unsubscribeFromPlayersPresence: record('leave'),
  };
  tolva.addExternalSingletonState(tovakBindingsState, fakeBindings({ PresenceSession: service }));
  store = tolva.get(presenceFragmentStoreState);
});
afterEach(() => jest.useRealTimers());

test('with nobody around, that is known after three seconds', async () => {
  openStream();
  expect(store.get().loading).toBe(true);
  await pass(3000);
  expect([store.get().loading, who()]).toEqual([false, []]);
});

test('everybody who is around is known together, as soon as the server has told', async () => {
  const { stream } = openStream(session('7'));
  await pass(150);
  stream.data.trigger(session('8'));
  await pass(150);
  expect(store.get().loading).toBe(true);
  await pass(50);
  expect([store.get().loading, who()]).toEqual([false, ['ORVEL|7|PSN', 'ORVEL|8|PSN']]);
});

test('what was known stays until the next stream tells who is there now', async () => {
  const { release } = openStream(session('7'), session('8'));
  await pass(2000);
  release();
  const { stream } = openStream(session('8'));
  expect([store.get().loading, who()]).toEqual([false, ['ORVEL|7|PSN', 'ORVEL|8|PSN']]);
  await pass(2000);
  expect(who()).toEqual(['ORVEL|8|PSN']);

  stream.data.trigger(session('8', false));
  await pass(1000);
  expect(who()).toEqual([]);
  expect(tolva.get(orvelPlayerCommonInfoState).get('8')).toEqual({
    mostRecentlyLoggedInPersonaDate: Math.floor(Date.now() / 1000),
    mostRecentlyLoggedInTovakPlayerId: 'ORVEL|8|PSN',
  });
});

test('strangers are seen only while they are followed, by each new session anew', async () => {
  const stop = followExtraPlayers(tolva);
  openStream(session('7'));
  await pass(2000);
  const isSeen = () => getPresence(tolva, store.get().data, 'ORVEL|7|PSN') !== undefined;
  expect(isSeen()).toBe(false);

  tolva.set(friendRecosOrvelPlayerIdsState, new Set(['7']));
  tolva.set(presenceSessionInitializedState, true);
  expect(isSeen()).toBe(true);
  tolva.set(presenceSessionInitializedState, false);
  tolva.set(presenceSessionInitializedState, true);
  tolva.set(friendRecosOrvelPlayerIdsState, new Set());
  await pass(0);
  expect([isSeen(), calls]).toEqual([false, ['friends', 'follow 7', 'follow 7', 'leave 7']]);
  stop();
});
