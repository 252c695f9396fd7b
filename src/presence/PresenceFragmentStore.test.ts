/*
 * Runs the presence store against a faked presence service and fake timers, to pin down when
 * friends count as known and what becomes of strangers. Each test opens a stream, triggers session
 * records on it and moves the clock, then reads the ids in the store. The tests about strangers
 * also run followExtraPlayers, whose calls to the service are gathered in a shared list. State,
 * store and list are made anew before each test.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { orvelPlayerCommonInfoState, playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { userFragmentStoreState } from '#/data/user/userState';
import type { UserRecord } from '#/data/user/UserRecord';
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

/**
 * Gives only the fields that these tests depend on, hence the cast. The session id follows from
 * the account id, so two records for the same account are about the same session.
 */
const session = (orvelPlayerId: string, isOnline = true) =>
  ({
    sessionId: `s${orvelPlayerId}`,
    tovakPlayerId: `ORVEL|${orvelPlayerId}|PSN`,
    isOnline,
    isOrvelPresence: true,
  }) as TovakPresence;

/**
 * The store follows the stream before the records are triggered. They still come before the
 * subscription is answered, as that takes a promise, so the roll call starts with a friend already
 * noted and waits 200 ms rather than 3000.
 */
function openStream(...records: TovakPresence[]) {
  const stream = new BaseStream<TovakPresence>();
  const release = store.setValidatedStream(stream);
  for (const record of records) stream.data.trigger(record);
  return { stream, release };
}

/**
 * Undefined as long as the store has no data, which differs from an empty list: nobody is around.
 */
const who = () => store.get().data?.keys();
/**
 * The async variant also lets pending promises run between timers; without that the answer to the
 * subscription would not arrive.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.useFakeTimers();
  calls = [];
  // Writes each call as its name and the ids asked for, such as "follow 7". The subscription to
  // friends has no ids and is written as "friends".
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
  // No record comes, so the roll call ends at its longest silence of 3000 ms, counted from the
  // answered subscription.
  await pass(3000);
  expect([store.get().loading, who()]).toEqual([false, []]);
});

/** Lets records come at given times and gives, for each moment at which that changes, who is known to be around. */
async function watch(records: [at: number, id: string, isChange?: boolean][]): Promise<string[]> {
  const { stream } = openStream();
  const seen: string[] = [];
  for (let time = 0; time <= 6000; time += 50) {
    for (const [at, id, updated = false] of records) {
      // Records due at this time are triggered before the state is read, and at 0 also before the
      // subscription is answered.
      if (at === time) stream.data.trigger({ ...session(id), updated });
    }
    const state = store.get().loading ? 'loading' : (who() ?? []).map((id) => id.split('|')[1]).join();
    // The space before the state makes the comparison cover all of it: without it, "8" would pass
    // for unchanged after "350 7,8".
    if (!seen.at(-1)?.endsWith(` ${state}`)) seen.push(`${time} ${state}`);
    await pass(50);
  }
  return seen;
}

/**
 * The end is left out: from 0 to 2500 gives 25 records, the last at 2400. Steps of 100 ms are
 * shorter than the pause of 200 ms that ends a burst.
 */
const everyTenth = (from: number, to: number, isChange: boolean) =>
  Array.from({ length: (to - from) / 100 }, (_, index): [number, string, boolean] => [
    from + 100 * index,
    '7',
    isChange,
  ]);

// The expected times are the last record of the burst plus 200 ms: 150 gives 350, 1100 gives 1300,
// 2500 gives 2700. In the second case the user's own record at 0 doesn't count, so the wait for a
// friend goes on. In the last one the changes from 100 on don't extend the burst that began at 0,
// so it ends at 200.
test.each<[string, [number, string, boolean?][], string[]]>([
  [
    'together, soon after the last was told',
    [
      [0, '7'],
      [150, '8'],
    ],
    ['0 loading', '350 7,8'],
  ],
  [
    'also when that takes long to begin',
    [
      [0, 'me'],
      [1000, '7'],
      [1100, '8'],
    ],
    ['0 loading', '1300 me,7,8'],
  ],
  ['and to end', [...everyTenth(0, 2500, false), [2500, '8']], ['0 loading', '2700 7,8']],
  ['whatever changes meanwhile', [[0, '7'], ...everyTenth(100, 6000, true)], ['0 loading', '200 7']],
])('everybody who is around is known %s', async (_, records, expected) => {
  const user = { tokenInfo: { userId: 'me' }, personas: [] as string[] } as unknown as UserRecord;
  // Puts the account id "me" among the extra players, so that the store doesn't take the user's
  // own session for a friend's.
  tolva.get(userFragmentStoreState).get().update({ data: user });
  expect(await watch(records)).toEqual(expected);
});

test('friends stay as they were while a new stream takes long to tell of them', async () => {
  const { release } = openStream(session('7'), session('8'));
  await pass(2000);
  release();
  const { stream } = openStream();
  await pass(1500);
  // After 1500 ms the new stream is silent but still within its 3000 ms, so the earlier map is in
  // place.
  expect(who()).toHaveLength(2);
  stream.data.trigger(session('8'));
  await pass(1000);
  // The new map is made of what the second stream told, and that didn't include 7.
  expect(who()).toEqual(['ORVEL|8|PSN']);
});

test('a subscription that fails is asked for until it holds', async () => {
  let isDown = true;
  tolva.get(tovakBindingsState).PresenceSession.subscribeToFriendsPresence = () =>
    isDown ? Promise.reject(new Error('down')) : Promise.resolve({});
  openStream(session('7'));
  await pass(30_000);
  // The roll call starts after a successful subscription, so a record that has already arrived
  // doesn't end the loading by itself.
  expect(store.get().loading).toBe(true);
  isDown = false;
  await pass(30_000);
  expect(who()).toEqual(['ORVEL|7|PSN']);
});

test('what was known stays until the next stream tells who is there now', async () => {
  const { release } = openStream(session('7'), session('8'));
  await pass(2000);
  release();
  const { stream } = openStream(session('8'));
  // The store has been initialized by the first stream, so the second one doesn't set it to
  // loading again.
  expect([store.get().loading, who()]).toEqual([false, ['ORVEL|7|PSN', 'ORVEL|8|PSN']]);
  await pass(2000);
  expect(who()).toEqual(['ORVEL|8|PSN']);

  // The end of a session doesn't always tell on which network it was.
  stream.data.trigger({ ...session('8', false), tovakPlayerId: 'ORVEL|8|ORVEL' });
  await pass(1000);
  expect(who()).toEqual([]);
  // The persona noted is the one of the session that was known, on PSN, and not the one that the
  // closing record names.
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
  // The session is in the store, but its player is neither a friend nor followed yet, so the
  // lookup doesn't give it out.
  expect(isSeen()).toBe(false);

  tolva.set(friendRecosOrvelPlayerIdsState, new Set(['7']));
  tolva.set(presenceSessionInitializedState, true);
  expect(isSeen()).toBe(true);
  tolva.set(presenceSessionInitializedState, false);
  tolva.set(presenceSessionInitializedState, true);
  tolva.set(friendRecosOrvelPlayerIdsState, new Set());
  await pass(0);
  // Two sessions began while 7 was wanted, hence two requests to follow; emptying the
  // recommendations then leads to the one request to leave.
  expect([isSeen(), calls]).toEqual([false, ['friends', 'follow 7', 'follow 7', 'leave 7']]);
  stop();
});

test('who is wanted again while they are being left stays known', async () => {
  const stop = followExtraPlayers(tolva);
  openStream(session('7'));
  await pass(2000);
  // Forgetting goes by the personas found in this store, so the persona is asked for here first.
  tolva.get(playerInfoFragmentStoreState).get('ORVEL|7|PSN');
  tolva.set(presenceSessionInitializedState, true);
  for (const ids of [['7'], [], ['7']]) tolva.set(friendRecosOrvelPlayerIdsState, new Set(ids));
  await pass(0);
  // The middle step asks to leave 7, but once that is answered 7 is wanted again, so its sessions
  // are not removed.
  expect(who()).toEqual(['ORVEL|7|PSN']);
  stop();
});
