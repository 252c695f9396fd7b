/*
 * Runs the friends' store and the favourites' store together against a faked server, with fake
 * timers. Requests for the list wait in a queue until a test resolves or rejects them, so the test
 * controls what happens before, during and after a load. Cards are put straight into the player
 * store, because a friend from the list shows only once a card has loaded. The common start is a
 * loaded list with the friends `a` and `fav`, the latter a favourite with two personas.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { FinalError } from '#/data/fragments/Fragment';
import { loadedProps } from '#/data/fragments/fragmentResults';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { ListFriendsResponse } from '#/proto/pelk/friends/v1/friends';
import { signInState, Tolva } from '#/state';
import { favoriteFriendsFragmentStoreState, getIsFavoriteFriend } from './favoriteFriends';
import { getIsOrvelFriend, orvelFriendsFragmentStoreState } from './orvelFriends';

const idOf = (account: string, network = 'ORVEL') => `ORVEL|${account}|${network}`;

/**
 * Only `fav` ever comes marked, so each of these answers contradicts a test that has made `a` a
 * favourite. No creation time is given, which the store reads as 0.
 */
function listOf(...accounts: string[]) {
  return ListFriendsResponse.fromPartial({
    friends: accounts.map((id) => ({
      entity: { id: { playerId: { id } } },
      isFavorite: { value: id === 'fav' },
    })),
  });
}

type Favouriting = () => Promise<Record<string, never>>;

async function setUp() {
  // The list requests still without an answer, oldest first; the length tells whether the store
  // has asked again.
  const answers: { resolve: (answer: ListFriendsResponse) => void; reject: (error: Error) => void }[] = [];
  const favouriting = jest.fn<ReturnType<Favouriting>, []>(() => Promise.resolve({}));
  const tolva = new Tolva();
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Friends: { ListFriends: () => new Promise((resolve, reject) => answers.push({ resolve, reject })) },
      FavoriteFriendsService: { CreateFavoriteFriend: favouriting, UnfavoriteFriend: favouriting },
    }),
  );
  const players = tolva.get(playerInfoFragmentStoreState);
  const loadCard = (account: string, network?: string) => {
    const tovakPlayerId = idOf(account, network);
    const card = { orvelPlayerId: account, tovakPlayerId } as PlayerInfo;
    players.get(tovakPlayerId).update(loadedProps(card));
  };
  const store = tolva.get(orvelFriendsFragmentStoreState);
  const friends = () => store.get().data?.keys();
  const answer = async (...accounts: string[]) => {
    // Answers the oldest waiting request, and does nothing when none waits. Moving the clock by 0
    // lets the promise callbacks run before the test goes on.
    answers.shift()?.resolve(listOf(...accounts));
    await jest.advanceTimersByTimeAsync(0);
  };
  store.init('me');
  // Lets the load that `init` sets off make its request, or there would be nothing to answer.
  await jest.advanceTimersByTimeAsync(0);
  await answer('a', 'fav');
  // The cards arrive in the reverse of the order in which the tests expect the friends.
  loadCard('fav', 'PSN');
  loadCard('fav');
  loadCard('a');
  return { tolva, store, friends, answer, answers, loadCard, favouriting };
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.useRealTimers());

test('a friend on a network that cards don’t tell of is a friend', async () => {
  const { tolva } = await setUp();
  await jest.advanceTimersByTimeAsync(1000);
  // The first id is found through the card that `a` has on another network, `b` is no friend, and
  // an id with a further part after the network matches nobody.
  const ids = [idOf('a', 'EPIC'), idOf('b', 'EPIC'), `${idOf('a')}|session`];
  expect(ids.map((id) => getIsOrvelFriend(tolva, id))).toEqual([true, false, false]);
});

test('a new answer removes who is gone, a failed one nobody', async () => {
  const { store, friends, answer, answers, loadCard } = await setUp();
  expect(friends()).toEqual([idOf('a'), idOf('fav'), idOf('fav', 'PSN')]);
  void store.reseed();
  answers.shift()?.reject(new Error('offline'));
  await jest.advanceTimersByTimeAsync(0);
  expect(friends()).toHaveLength(3);
  // Long enough for the store to ask again by itself after the failure; the next answer goes to
  // that request.
  await jest.advanceTimersByTimeAsync(3000);
  await answer('a');
  loadCard('a');
  expect(friends()).toEqual([idOf('a')]);
});

test('a list that keeps failing is asked for less and less often, also when an older one is shown', async () => {
  const { store, answers } = await setUp();
  void store.reseed();
  let requests = 0;
  for (let second = 0; second < 120; second += 1) {
    // Emptying the queue each second rejects every request once and counts it.
    for (const { reject } of answers.splice(0)) {
      requests += 1;
      reject(new Error('offline'));
    }
    await jest.advanceTimersByTimeAsync(1000);
  }
  // Asking every second would make about 120 requests, so fewer than 14 shows that the pauses grow
  // although the older list is still there.
  expect(requests).toBeLessThan(14);
});

test('one friend without a card never delays the others', async () => {
  const { store, friends, answer, loadCard } = await setUp();
  void store.reseed();
  // No card for `slow` ever loads, and `new` has to appear all the same.
  await answer('a', 'fav', 'slow', 'new');
  loadCard('new');
  await jest.advanceTimersByTimeAsync(1000);
  expect(friends()).toContain(idOf('new'));
});

test('what is told while a load is under way is newer than its answer', async () => {
  const { store, friends, answer, loadCard } = await setUp();
  void store.reseed();
  // Both changes come after the request went out. The answer still lists `a` and lacks `b`, yet
  // the changes win.
  store.removeFriend('a');
  store.acceptFriend('b', { tovakPlayerId: idOf('b'), createTime: 1 })(true);
  await answer('a', 'fav');
  ['a', 'b', 'fav'].forEach((account) => loadCard(account));
  expect(friends()).toEqual([idOf('fav'), idOf('fav', 'PSN'), idOf('b')]);
});

test('a friend accepted during a cut of the network has all personas once the list is back', async () => {
  const { store, friends, answer, loadCard } = await setUp();
  // This shows `b` with a single persona and the time 1, while the list gives 0. Such an entry
  // counts as incomplete, so its card is fetched even without `refreshCards`, and that brings the
  // XBOX persona.
  store.acceptFriend('b', { tovakPlayerId: idOf('b'), createTime: 1 })(true);
  void store.reseed({ refreshCards: false });
  await answer('a', 'fav', 'b');
  loadCard('b', 'XBOX');
  loadCard('b');
  expect(friends()).toContain(idOf('b', 'XBOX'));
});

test('no list that lags behind removes a friend just accepted; later it is read once more', async () => {
  const { store, friends, answer, answers } = await setUp();
  const settle = store.acceptFriend('b', { tovakPlayerId: idOf('b'), createTime: 1 });
  void store.reseed();
  // The decision isn't settled yet, so a list without `b` doesn't remove the entry.
  await answer('a', 'fav');
  expect(friends()).toContain(idOf('b'));
  settle(true);
  void store.reseed();
  await answer('a', 'fav');
  // Nine seconds after settling, `b` still stands against the list and nothing has been asked
  // again. The tenth second brings one more request, and its answer is believed: `b` goes.
  await jest.advanceTimersByTimeAsync(9000);
  expect([friends(), answers.length]).toEqual([expect.arrayContaining([idOf('b')]), 0]);
  await jest.advanceTimersByTimeAsync(1000);
  await answer('a', 'fav');
  expect(friends()).not.toContain(idOf('b'));
  // With the decision given up, a further minute brings no request.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(answers).toHaveLength(0);
});

test('a favourite taken back on another device right after it was made is none, however late that is read', async () => {
  const { tolva, store, answer, answers } = await setUp();
  await tolva.get(favoriteFriendsFragmentStoreState).addFavoriteFriend(idOf('a'));
  await jest.advanceTimersByTimeAsync(9000);
  // Asked at 9 s and answered at 10 s. The time of asking counts, so this answer can't take the
  // star from `a`, but another request is waiting by then, and its answer does.
  void store.reseed();
  await jest.advanceTimersByTimeAsync(1000);
  await answer('a', 'fav');
  expect([getIsFavoriteFriend(tolva, idOf('a')), answers.length]).toEqual([true, 1]);
  await answer('a', 'fav');
  expect(getIsFavoriteFriend(tolva, idOf('a'))).toBe(false);
});

test('an answer that comes after the sign-out is dropped', async () => {
  const { tolva, store, friends, answer } = await setUp();
  void store.reseed();
  tolva.get(signInState).end();
  await answer('a');
  // Undefined rather than an empty list: after the sign-out nothing is known of friends.
  expect(friends()).toBeUndefined();
});

test('a favourite is the account: any persona takes it back, a failure restores it', async () => {
  const { tolva, favouriting } = await setUp();
  const favourites = tolva.get(favoriteFriendsFragmentStoreState);
  // Only the first request fails; the later one, for the STEAM persona, succeeds.
  favouriting.mockRejectedValueOnce(new Error('offline'));
  const failing = favourites.removeFavoriteFriend(idOf('fav', 'PSN'));
  // Checked before the request has failed: the mark is gone at once, and for the ORVEL persona
  // too, though the PSN one was named.
  expect(getIsFavoriteFriend(tolva, idOf('fav'))).toBe(false);
  await expect(failing).resolves.toMatchObject({ error: { message: 'offline' } });
  expect(getIsFavoriteFriend(tolva, idOf('fav'))).toBe(true);

  await favourites.removeFavoriteFriend(idOf('fav', 'STEAM'));
  expect(getIsFavoriteFriend(tolva, idOf('fav'))).toBe(false);
});

test('two decisions that both fail leave what the server knows', async () => {
  const { tolva, favouriting } = await setUp();
  const favourites = tolva.get(favoriteFriendsFragmentStoreState);
  favouriting.mockRejectedValue(new Error('offline'));
  // Going back to the state just before the removal would leave `a` a favourite, which only the
  // failed addition had claimed. The list's word has to win.
  await Promise.all([favourites.addFavoriteFriend(idOf('a')), favourites.removeFavoriteFriend(idOf('a'))]);
  expect(getIsFavoriteFriend(tolva, idOf('a'))).toBe(false);
});

test('a star pressed twice is taken back after it was given', async () => {
  const { tolva, favouriting } = await setUp();
  const favourites = tolva.get(favoriteFriendsFragmentStoreState);
  // These are the open favourite requests, not the list requests that `setUp` returns under the
  // same name.
  const answers: (() => void)[] = [];
  favouriting.mockImplementation(() => new Promise((resolve) => answers.push(() => resolve({}))));
  void favourites.addFavoriteFriend(idOf('a'));
  const second = favourites.removeFavoriteFriend(idOf('a'));
  await jest.advanceTimersByTimeAsync(1000);
  // The second request waits until the first is answered, though its decision already shows.
  expect([answers.length, getIsFavoriteFriend(tolva, idOf('a'))]).toEqual([1, false]);
  answers[0]?.();
  await jest.advanceTimersByTimeAsync(0);
  answers[1]?.();
  await second;
  await jest.advanceTimersByTimeAsync(60_000);
  expect([answers.length, getIsFavoriteFriend(tolva, idOf('a'))]).toEqual([2, false]);
});

test('a favourite made while the list is fetched is newer than its answer', async () => {
  const { tolva, store, answer } = await setUp();
  void store.reseed();
  // The list was asked for before the star was given, so its answer, with `a` unmarked, is the
  // older word.
  await tolva.get(favoriteFriendsFragmentStoreState).addFavoriteFriend(idOf('a'));
  await answer('a', 'fav');
  expect(getIsFavoriteFriend(tolva, idOf('a'))).toBe(true);
});

test('friends whose cards fail are an error, not an empty list', async () => {
  const { tolva, store, friends, answer } = await setUp();
  // Starting anew empties the map. A friend still shown from `setUp` would keep the store from
  // reporting an error.
  tolva.get(signInState).end();
  store.init('me');
  await jest.advanceTimersByTimeAsync(0);
  await answer('a');
  const card = tolva.get(playerInfoFragmentStoreState).get(idOf('a'));
  // After the first and second failure the store still counts as loading; the third makes it give
  // up with an error.
  for (let failures = 1; failures <= 3; failures += 1) {
    expect(store.get()).toMatchObject({ error: undefined, loading: true });
    card.update({ error: new Error('offline') });
  }
  expect(friends()).toBeUndefined();
  expect(store.get().error).toBeDefined();
});

test('whose only friend has no card any more has no friends, and may find new ones', async () => {
  const { tolva, store, friends, answer, loadCard } = await setUp();
  tolva.get(signInState).end();
  store.init('me');
  await jest.advanceTimersByTimeAsync(0);
  await answer('gone');
  const card = tolva.get(playerInfoFragmentStoreState).get(idOf('gone'));
  // A `FinalError` means that the card is gone for good, so the result is an empty list without an
  // error, unlike after ordinary failures.
  card.update({ error: new FinalError('deleted') });
  expect([friends(), store.get().error]).toEqual([[], undefined]);
  // The friend needs no new list: the account is known, and the card's arrival shows it.
  store.addAccount('a', 1, () => {});
  loadCard('a');
  expect(friends()).toEqual([idOf('a')]);
});

test('a decision that is still on its way outlives a new answer', async () => {
  const { tolva, store, answer, favouriting } = await setUp();
  // This request never ends, so the decision is never settled and has to outlast the list.
  favouriting.mockReturnValueOnce(new Promise(() => {}));
  void tolva.get(favoriteFriendsFragmentStoreState).addFavoriteFriend(idOf('a'));
  void store.reseed();
  await answer('a', 'fav');
  expect(getIsFavoriteFriend(tolva, idOf('a'))).toBe(true);
});
