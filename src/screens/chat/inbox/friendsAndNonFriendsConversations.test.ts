/*
 * Feeds a fresh state container with chats first and friends second, and checks the computed split
 * after each step. One list of four conversations covers order, friendship, unread counts and a
 * conversation without messages.
 */
import { friendsMapState } from '#/friends/friendsMap';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import type { QmConversationManager } from '#/rtm/conversations/QmConversationManager';
import { quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { Tolva } from '#/state';
import { friendsAndNonFriendsConversations } from './friendsAndNonFriendsConversations';

/**
 * Without a timestamp there is no latest message, which is how an empty conversation looks.
 */
const conversation = (counterPartPlayerId: string, timestamp: string | undefined, unreadMessages = 0) => ({
  counterPartPlayerId,
  unreadMessages,
  latestMessage: timestamp && { timestamp },
});

test('conversations are split by friendship, the newest first, and counted when unread; empty ones are left out', () => {
  const tolva = new Tolva();
  const split = () => tolva.get(friendsAndNonFriendsConversations);
  const conversations = [
    conversation('ann', '2026-01-01', 5),
    conversation('bob', '2026-01-03'),
    conversation('cleo', '2026-01-02', 1),
    conversation('dan', undefined, 1),
  ];
  tolva
    .get(quickMessagesFragmentStore)
    .get()
    .update({ data: { conversations } as unknown as QmConversationManager });
  // Chats alone aren't enough: until the friends are there too, both groups stay without a list.
  expect(split().withFriends).toEqual({});

  const friends = tolva.get(friendsMapState);
  // Friends are keyed by the full id, such as `ORVEL|ann|ORVEL`, while conversations hold the bare
  // `ann`, so the split has to convert.
  for (const id of ['ann', 'bob']) {
    const tovakPlayerId = `ORVEL|${id}|ORVEL`;
    friends.set(tovakPlayerId, { tovakPlayerId, createTime: 0 });
  }
  tolva.get(orvelFriendsFragmentStoreState).get().update({ data: friends });
  const ids = ({ conversations: group }: ReturnType<typeof split>['rest']) =>
    group?.map(({ counterPartPlayerId }) => counterPartPlayerId);
  expect(ids(split().withFriends)).toEqual(['bob', 'ann']);
  expect(ids(split().rest)).toEqual(['cleo']);
  // Ann's five unread messages count as one conversation, and dan's is not counted at all.
  expect([split().withFriends.conversationsUnread, split().rest.conversationsUnread]).toEqual([1, 1]);
});
