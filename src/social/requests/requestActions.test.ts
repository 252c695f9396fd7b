/*
 * Tests what becomes of the lists, the friends and the toasts when requests are sent, accepted,
 * declined or cancelled, and how removing a friend treats open sheets. Nearly every test starts
 * from setUp, which signs in the user 'me' and loads empty lists, then runs a control against
 * faked server methods. The tests look at the same collections that the stores change, so they can
 * check the state during a call as well as after it.
 */
import { createElement } from 'react';
import { SheetId } from '#/base/routeNames';
import type { InvitesService } from '#/bridge/services';
import { ListUpdate } from '#/bridge/socialGraph';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { loadedProps } from '#/data/fragments/fragmentResults';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import type { UserRecord } from '#/data/user/UserRecord';
import { userFragmentStoreState } from '#/data/user/userState';
import { friendsMapState } from '#/friends/friendsMap';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { sheetState } from '#/overlays/sheetQueue';
import { toastQueueState } from '#/overlays/toastQueue';
import { BatchSendFriendInvitesResponse } from '#/proto/pelk/friends/v1/friends';
import { signInState, Tolva } from '#/state';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { VeskClient } from '#/telemetry/VeskClient';
import { veskClientState } from '#/telemetry/veskClientState';
import { SocialNotifications } from '../notifications/SocialNotifications';
import { playerState, PlayerStateActionType } from '../playerState';
import { getRemoveFriendControl } from '../removeFriend';
import { getOrvelAddFriendControl } from './addFriend';
import { type FriendRequest, transformFriendInviteResponse } from './FriendRequest';
import { type FriendRequestMethod, getFriendRequestAction } from './friendRequestAction';
import {
  listedReceivedRequestsState,
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from './friendRequests';
import { limits } from './limits';

/**
 * The persona id of player 'a'. The request lists are keyed by the plain 'a', the friends map by
 * this longer form.
 */
const other = 'ORVEL|a|ORVEL';
/**
 * Compared by identity in the tests, so that a restored request has to be this very object and not
 * a copy.
 */
const request = { orvelPlayerId: 'a', createTimeMs: 5 } as FriendRequest;

/**
 * Builds the state from scratch for each test. Only player 'a' gets a card, which the last test
 * relies on.
 */
function setUp() {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva.addExternalSingletonState(veskClientState, new VeskClient(() => Promise.resolve(200)));
  tolva.addExternalSingletonState(tovakBindingsState, fakeBindings());
  const user = { tokenInfo: { userId: 'me' }, tovakPlayerId: 'ORVEL|me|ORVEL', personas: [] as string[] };
  tolva
    .get(userFragmentStoreState)
    .get()
    .update(loadedProps(user as unknown as UserRecord));
  const card = { orvelPlayerId: 'a', tovakPlayerId: other, playerNetworkId: 'ORVEL' } as PlayerInfo;
  tolva.get(playerInfoFragmentStoreState).get(other).update(loadedProps(card));
  const open = (state: typeof sentFriendRequestFragmentStoreState) => {
    const store = tolva.get(state);
    // The list made here is both loaded into the store and returned, so a test sees each change
    // without asking the store again.
    const list = store.expectList()([]);
    store.get().update(loadedProps(list));
    return list;
  };
  const sent = open(sentFriendRequestFragmentStoreState);
  const received = open(receivedFriendRequestFragmentStoreState);
  const friends = tolva.get(friendsMapState);
  // The friends store is loaded with the shared friends map itself, so accepting or removing a
  // friend shows in the map that the tests hold.
  tolva.get(orvelFriendsFragmentStoreState).get().update(loadedProps(friends));
  const countToasts = () => tolva.getUntracked(toastQueueState).length;
  return { tolva, sent, received, friends, countToasts };
}

beforeEach(() => {
  // Time stands still unless a test advances it, which keeps the slow calls further down exact and
  // quick.
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.useRealTimers());

interface Outcome {
  isFriend: boolean;
  isListed: boolean;
  toasts: number;
}

// Each row gives a name, the method, what the server says and how things stood, then the expected
// end. Errors that leave nothing to do keep the request off the list without a toast; the
// 'offline' rows bring it back with one.
test.each<[string, FriendRequestMethod, { error?: string; wasFriend?: boolean }, Outcome]>([
  ['accepting', 'AcceptReceivedFriendInvite', {}, { isFriend: true, isListed: false, toasts: 0 }],
  [
    'accepting without success restores the request',
    'AcceptReceivedFriendInvite',
    { error: 'offline' },
    { isFriend: false, isListed: true, toasts: 1 },
  ],
  [
    'accepting a withdrawn request makes no friend',
    'AcceptReceivedFriendInvite',
    { error: 'NOT_FOUND(5) INVITATION_NOT_FOUND' },
    { isFriend: false, isListed: false, toasts: 0 },
  ],
  [
    'accepting a friend keeps them whatever the server says',
    'AcceptReceivedFriendInvite',
    { error: 'ALREADY_FRIENDS', wasFriend: true },
    { isFriend: true, isListed: false, toasts: 0 },
  ],
  [
    'declining without success restores the request',
    'DeclineReceivedFriendInvite',
    { error: 'offline' },
    { isFriend: false, isListed: true, toasts: 1 },
  ],
  [
    'cancelling what is gone already',
    'CancelSentFriendInvite',
    { error: 'INVITATION_NOT_FOUND' },
    { isFriend: false, isListed: false, toasts: 0 },
  ],
])('%s', async (_, method, { error, wasFriend }, expected) => {
  const { tolva, sent, received, friends, countToasts } = setUp();
  const isCancel = method === 'CancelSentFriendInvite';
  const list = isCancel ? sent : received;
  tolva
    .get(isCancel ? sentFriendRequestFragmentStoreState : receivedFriendRequestFragmentStoreState)
    .learn('a', request);
  // Set before the press, since the action looks up at that moment whether the player is a friend.
  if (wasFriend) friends.set(other, { tovakPlayerId: other, createTime: 3 });
  // The check runs inside the faked call, which proves that the request left the list before the
  // server answered. If it fails, its message isn't the expected error, so the test fails too.
  const call = () => {
    expect(list.has('a')).toBe(false);
    return error ? Promise.reject(new Error(error)) : Promise.resolve({});
  };
  const invites = {
    AcceptReceivedFriendInvite: call,
    DeclineReceivedFriendInvite: call,
    CancelSentFriendInvite: call,
  };
  const result = await getFriendRequestAction(tolva, invites, method, other, {
    destinationName: 'received_requests',
  })();
  // The error is handed back even where no toast appears, as for a request that was withdrawn.
  expect(result.error?.message).toBe(error);
  expect({
    isFriend: friends.has(other),
    isListed: list.get('a') === request,
    toasts: countToasts(),
  }).toEqual(expected);
});

test('a friend from a network without player cards is one, until the friendship ends', async () => {
  const { tolva, friends } = setUp();
  const invites = { AcceptReceivedFriendInvite: () => Promise.resolve({}) } as unknown as InvitesService;
  // Both ids belong to the account 'a' on two networks, and setUp has loaded a card for the second
  // one only.
  const personas = ['ORVEL|a|EPIC', other];
  // A set with a single member means that both personas give the same relation; if one lagged
  // behind, there would be two.
  const relations = () => new Set(personas.map((id) => tolva.getItem(playerState, id)));
  await getFriendRequestAction(tolva, invites, 'AcceptReceivedFriendInvite', 'ORVEL|a|EPIC', {
    destinationName: 'received_requests',
  })();
  expect(relations()).toEqual(new Set([PlayerStateActionType.Friend]));
  tolva.get(orvelFriendsFragmentStoreState).removeFriend('a');
  expect(relations()).toEqual(new Set([PlayerStateActionType.NotFriend]));
  expect(friends.size).toBe(0);
});

// An answer of true, false or none at all stands for what the server says about player 'a'. Only
// an explicit false, or a call that fails, counts as a refusal.
test.each<[string, { answer?: boolean; error?: string; previous?: FriendRequest }, string | undefined]>([
  ['a request that the server takes is listed', { answer: true }, undefined],
  ['so is one that the answer says nothing about', {}, undefined],
  ['a refused one is not', { answer: false }, 'Could not invite a'],
  [
    'one that was listed before the failure stays as it was',
    { error: 'offline', previous: request },
    'offline',
  ],
])('asking: %s', async (_, { answer, error, previous }, expectedError) => {
  const { tolva, sent, countToasts } = setUp();
  if (previous) tolva.get(sentFriendRequestFragmentStoreState).learn('a', previous);
  const BatchSendFriendInvites = () => {
    // The provisional entry must be there during the call. Without a previous request it has to be
    // something other than undefined, otherwise something other than the old object.
    expect(sent.get('a')).not.toBe(previous);
    const inviteStatus = answer === undefined ? {} : { a: { success: answer } };
    return error
      ? Promise.reject(new Error(error))
      : Promise.resolve(BatchSendFriendInvitesResponse.fromPartial({ inviteStatus }));
  };
  const result = await getOrvelAddFriendControl(tolva, { BatchSendFriendInvites }, other, {
    destinationName: 'search_results',
  })();
  expect(result.error?.message).toBe(expectedError);
  expect(countToasts()).toBe(expectedError ? 1 : 0);
  // After a failure the entry is what it was before: undefined for the refused request, the same
  // object for the one listed earlier.
  if (expectedError) expect(sent.get('a')).toBe(previous);
  else expect(sent.has('a')).toBe(true);
});

test('nobody has more than a thousand open requests', async () => {
  const { tolva, sent, countToasts } = setUp();
  // Fills the list with the keys '0' to '999', which is exactly the limit. The next request has to
  // be turned down before any call is made.
  for (let count = 0; count < limits.sentFriendRequests; count++) sent.set(String(count), request);
  const BatchSendFriendInvites = jest.fn();
  const result = await getOrvelAddFriendControl(tolva, { BatchSendFriendInvites }, other, {
    destinationName: 'search_results',
  })();
  expect(result.error?.message).toBe('Invite ceiling reached');
  expect(BatchSendFriendInvites).not.toHaveBeenCalled();
  expect(countToasts()).toBe(1);
});

test('unusable tags never cost a request', () => {
  const details = {
    entity: { id: { playerId: { id: 'a' } }, displayName: '' },
    createTime: { seconds: 1, nanos: 0 },
  };
  // Sends one invite with the given tags through the transformation and returns what is left of
  // them.
  const tagsOf = (inviteTags: Record<string, string>) =>
    transformFriendInviteResponse({ invites: [{ ...details, inviteTags }] }).get('a')?.inviteTags;
  // A count of '0' is a real value and stays as 0, the first id of 'b,c' is taken, and the empty
  // tag is left out.
  expect(tagsOf({ mf_count: '0', mf_top_list: 'b,c', tracking_tag: '' })).toEqual({
    mutualFriendsCount: 0,
    mutualFriendsTopOrvelPlayerId: 'b',
  });
  // 'many' is no number, so the count goes while the usable tag beside it stays.
  expect(tagsOf({ mf_count: 'many', invite_surface: 'other' })).toEqual({ inviteSurface: 'other' });
  // When no tag is usable, there is no tags object at all, not an empty one.
  expect(tagsOf({ invite_surface: 'elsewhere' })).toBeUndefined();
});

describe('a second thought while the first call is slow', () => {
  const CALL_MS = 2000;
  // Longer than the wait between the two presses, so the notice about the added request comes
  // while the cancelling call is still under way.
  const NOTICE_MS = 1500;
  const time = { seconds: 1, nanos: 0 };
  const details = { entity: { id: { playerId: { id: 'a' } }, displayName: 'a' }, createTime: time };

  /** The server's side: it tells of each change a while after it has answered the call. */
  function setUpServer() {
    const app = setUp();
    const calls: string[] = [];
    const notifications = new SocialNotifications(app.tolva);
    // Notes both the start and the end of a call, so the order of the entries shows whether two
    // calls overlapped.
    const answer = (name: string, listUpdate: ListUpdate) => async () => {
      calls.push(name);
      await new Promise((resolve) => setTimeout(resolve, CALL_MS));
      calls.push(`${name} done`);
      const notice = { friendInviteDetails: details, listUpdate, updateTimestamp: time };
      // The notice isn't awaited, so the call is answered first. Both notices carry the same
      // timestamp, which therefore can't tell the older from the newer.
      setTimeout(() => notifications.apply({ sentInviteListNotification: notice }), NOTICE_MS);
      return BatchSendFriendInvitesResponse.fromPartial({ inviteStatus: { a: { success: true } } });
    };
    const invites = {
      BatchSendFriendInvites: answer('add', ListUpdate.LIST_UPDATE_ITEM_ADDED),
      CancelSentFriendInvite: answer('cancel', ListUpdate.LIST_UPDATE_ITEM_REMOVED),
    } as unknown as InvitesService;
    const add = getOrvelAddFriendControl(app.tolva, invites, other, { destinationName: 'search_results' });
    const cancel = getFriendRequestAction(app.tolva, invites, 'CancelSentFriendInvite', other, {
      destinationName: 'search_results',
    });
    return { ...app, calls, add, cancel };
  }

  // The add call runs from 0 to 2000 ms and its notice comes at 3500. Cancel is pressed at 400 but
  // has to wait until 2000, ends at 4000 and has its notice at 5500. The late news of the added
  // request at 3500 must not bring it back.
  test('reaches the server after it, and is never undone on screen', async () => {
    const { sent, calls, add, cancel } = setUpServer();
    void add();
    await jest.advanceTimersByTimeAsync(400);
    expect(sent.has('a')).toBe(true);
    void cancel();
    // Looks every 100 ms and collects what it sees. Even a brief return of the request would add
    // true to the set.
    const seen = new Set<boolean>();
    for (let time = 0; time < 30_000; time += 100) {
      seen.add(sent.has('a'));
      await jest.advanceTimersByTimeAsync(100);
    }
    expect(calls).toEqual(['add', 'add done', 'cancel', 'cancel done']);
    expect([...seen]).toEqual([false]);
  });

  // Both are pressed at once, so cancel is still waiting when the session ends at 400 ms. The add
  // call is out already and finishes, but cancel is never sent and no toast appears.
  test('reaches nobody when another user has signed in by then', async () => {
    const { tolva, calls, add, cancel, countToasts } = setUpServer();
    void add();
    void cancel();
    await jest.advanceTimersByTimeAsync(400);
    tolva.get(signInState).end();
    await jest.advanceTimersByTimeAsync(30_000);
    expect([calls, countToasts()]).toEqual([['add', 'add done'], 0]);
  });
});

test('a friend whose removal takes long leaves the sheet open that the person has opened meanwhile', async () => {
  const { tolva } = setUp();
  const sheets = tolva.get(sheetState);
  const remove = getRemoveFriendControl(tolva, { DeleteFriend: () => Promise.resolve({}) }, other);
  const open = (id: SheetId) => sheets.showSheet(id, () => createElement('View'));
  await open(SheetId.PlayerMore);
  // With no other sheet opened in between, the removal closes the one it was started from.
  await remove();
  expect(sheets.isSheetShowing).toBe(false);

  await open(SheetId.PlayerMore);
  // Not awaited yet, so that the sheets change while the removal is pending. The sheet opened
  // meanwhile must survive its end.
  const removed = remove();
  sheets.closeAllSheets();
  await open(SheetId.FriendsSorting);
  await removed;
  expect(sheets.isSheetShowing).toBe(true);
});

test('requests count as loading until the first of their players can be shown', () => {
  const { tolva } = setUp();
  const store = tolva.get(receivedFriendRequestFragmentStoreState);
  const look = () => {
    const { data, loading } = tolva.get(listedReceivedRequestsState);
    return { players: data?.map(({ tovakPlayerId }) => tovakPlayerId), loading };
  };
  const from = (orvelPlayerId: string) => ({ ...request, orvelPlayerId, sourcePlayerNetworkId: 'ORVEL' });
  // Player 'b' has no card, so the list has a request but nobody to show. That has to look like
  // loading, not like an empty list.
  store.learn('b', from('b') as FriendRequest);
  expect(look()).toEqual({ players: undefined, loading: true });
  // One player with a card is enough to end the loading; 'b' is left out until a card is there.
  store.learn('a', from('a') as FriendRequest);
  expect(look()).toEqual({ players: [other], loading: false });
});
