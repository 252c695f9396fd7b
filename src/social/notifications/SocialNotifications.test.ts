/*
 * Feeds notices about friends and requests to a real `SocialNotifications` and compares the keys
 * of the three lists afterwards. Each test starts with loaded, empty request lists, a friend list
 * answered by a fake `ListFriends`, and fake timers, so time passes just when a step advances it.
 * The table mixes notices, the arrival of a player's card and waits, because the outcome depends
 * on their order. The tests after it cover a fetch that overlaps a notice, and a handler that
 * throws.
 */
import { ListUpdate, type StreamNotification } from '#/bridge/socialGraph';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { loadedProps } from '#/data/fragments/fragmentResults';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { OrvelFriendsFragmentStore } from '#/friends/OrvelFriendsFragmentStore';
import { ListFriendsResponse } from '#/proto/pelk/friends/v1/friends';
import { Tolva } from '#/state';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from '../requests/friendRequests';
import { SocialNotifications } from './SocialNotifications';

const {
  LIST_UPDATE_ITEM_ADDED: ADDED,
  LIST_UPDATE_ITEM_REMOVED: REMOVED,
  LIST_UPDATE_ITEM_UPDATED: UPDATED,
} = ListUpdate;

const time = { seconds: 1, nanos: 0 };
/**
 * One shape serves both as the `friend` of a friend notice and as the `friendInviteDetails` of a
 * request.
 */
const about = (id: string) => ({ entity: { id: { playerId: { id } }, displayName: id }, createTime: time });
const request = (id: string, listUpdate: ListUpdate) => ({
  friendInviteDetails: about(id),
  listUpdate,
  updateTimestamp: time,
});
const sent = (id: string, update: ListUpdate): StreamNotification => ({
  sentInviteListNotification: request(id, update),
});
const received = (id: string, update: ListUpdate): StreamNotification => ({
  receivedInviteListNotification: request(id, update),
});
const friend = (id: string, listUpdate: ListUpdate): StreamNotification => ({
  friendListNotification: { friend: about(id), listUpdate, updateTimestamp: time },
});

let tolva: Tolva;
let notifications: SocialNotifications;

/** The card of the player arrives. */
function loadCard(id: string) {
  // For 'a' this gives 'ORVEL|a|ORVEL', the key that the table expects in the friend list, whereas
  // requests are listed under the bare 'a'.
  const tovakPlayerId = `ORVEL|${id}|ORVEL`;
  const card = { orvelPlayerId: id, tovakPlayerId } as PlayerInfo;
  tolva.get(playerInfoFragmentStoreState).get(tovakPlayerId).update(loadedProps(card));
}

function state() {
  // A list without data reads as empty, so an expected `[]` covers both cases.
  const keys = (collection?: { keys(): string[] }) => collection?.keys() ?? [];
  return {
    friends: keys(tolva.get(orvelFriendsFragmentStoreState).get().data),
    sent: keys(tolva.get(sentFriendRequestFragmentStoreState).get().data),
    received: keys(tolva.get(receivedFriendRequestFragmentStoreState).get().data),
  };
}

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'info').mockImplementation();
  tolva = new Tolva();
  const Friends = { ListFriends: () => Promise.resolve(ListFriendsResponse.fromPartial({})) };
  tolva.addExternalSingletonState(tovakBindingsState, fakeBindings({ Friends }));
  tolva.get(orvelFriendsFragmentStoreState).init('me');
  for (const state of [sentFriendRequestFragmentStoreState, receivedFriendRequestFragmentStoreState]) {
    const store = tolva.get(state);
    // The function from `expectList` turns a fetched answer into list data; an empty answer gives
    // the store a loaded list without entries.
    store.get().update(loadedProps(store.expectList()([])));
  }
  notifications = new SocialNotifications(tolva);
  // Advancing by nothing still lets settled promises run their callbacks, so the fake answer can
  // arrive before the test begins.
  await jest.advanceTimersByTimeAsync(0);
});
afterEach(() => {
  // Runs while the fake timers are still installed, since the pending removals were scheduled on
  // them.
  notifications.dispose();
  jest.useRealTimers();
});

// The waits lie on both sides of the 5000 ms delay: after 4900 an ended request is still listed,
// after 5100 it is gone. Waiting 6000 would expose a removal that a later notice had failed to
// cancel.
test.each<[string, (StreamNotification | 'card' | number)[], Partial<ReturnType<typeof state>>]>([
  [
    'an ended request is listed a while longer',
    [sent('a', ADDED), sent('a', REMOVED), 4900],
    { sent: ['a'] },
  ],
  ['and then leaves', [sent('a', ADDED), sent('a', REMOVED), 5100], { sent: [] }],
  [
    'unless it is made again',
    [sent('a', ADDED), sent('a', REMOVED), sent('a', UPDATED), 6000],
    { sent: ['a'] },
  ],
  [
    'as holds for received ones',
    ['card', received('a', ADDED), received('a', REMOVED), received('a', UPDATED), 6000],
    { received: ['a'] },
  ],
  [
    'a request withdrawn while the card loads never appears',
    [received('a', ADDED), received('a', REMOVED), 0, 'card', 6000],
    { received: [] },
  ],
  [
    'a new friend takes the place of the request',
    [sent('a', ADDED), friend('a', ADDED), 0, 'card', 0],
    { friends: ['ORVEL|a|ORVEL'], sent: [] },
  ],
  [
    'a friend lost while the card loads never appears',
    [friend('a', ADDED), friend('a', REMOVED), 0, 'card', 0],
    { friends: [] },
  ],
])('%s', async (_, steps, expected) => {
  // Notices in a row are applied without a pause, so no promise callback runs between them. A step
  // of 0 lets such callbacks run without moving the clock.
  for (const step of steps) {
    if (step === 'card') loadCard('a');
    else if (typeof step === 'number') await jest.advanceTimersByTimeAsync(step);
    else notifications.apply(step);
  }
  // Just the lists named in the case are compared, but those have to match in full, length
  // included.
  expect(state()).toMatchObject(expected);
});

test('what is told while a list is fetched is newer than the answer', () => {
  // Stands for a fetch already under way: it begins before the notice and answers after it, so its
  // empty answer must not drop 'a'.
  const applyList = tolva.get(sentFriendRequestFragmentStoreState).expectList();
  notifications.apply(sent('a', ADDED));
  applyList([]);
  expect(state().sent).toEqual(['a']);
  // This fetch begins after the notice, so its answer is the newer word and empties the list.
  tolva.get(sentFriendRequestFragmentStoreState).expectList()([]);
  expect(state().sent).toEqual([]);
});

test('a notice that fails leaves the others', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(OrvelFriendsFragmentStore.prototype, 'removeFriend').mockImplementationOnce(() => {
    throw new Error('broken');
  });
  // One item carries both notices. The friend part is applied first and throws, so 'b' being
  // listed shows that the later part still ran.
  notifications.apply({ ...friend('a', REMOVED), ...sent('b', ADDED) });
  await jest.advanceTimersByTimeAsync(0);
  expect(state().sent).toEqual(['b']);
  expect(log).toHaveBeenCalled();
});
