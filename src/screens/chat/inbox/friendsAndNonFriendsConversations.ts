import { fragmentsState } from '#/data/fragments/fragmentsState';
import { toAccountPlayerId } from '#/data/playerIdentity';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import type { ChatConversation } from '#/rtm/conversations/ChatConversation';
import { quickMessagesFragmentStore } from '#/rtm/stores/chatState';
import { tolvaComputed } from '#/state';

export interface ConversationGroup {
  /** Newest first; absent until they are known. */
  conversations?: readonly ChatConversation[];
  /** How many of them hold unread messages. */
  conversationsUnread?: number;
}

interface InboxSplit {
  loading: boolean;
  /** Only while there is nothing to show. */
  error?: Error;
  withFriends: ConversationGroup;
  rest: ConversationGroup;
}

/** The player of a conversation, as friends are known. */
export const getCounterPartId = ({ counterPartPlayerId }: ChatConversation): string =>
  toAccountPlayerId(counterPartPlayerId);

const toGroup = (conversations: readonly ChatConversation[]): ConversationGroup => ({
  conversations,
  conversationsUnread: conversations.filter(({ unreadMessages }) => unreadMessages > 0).length,
});

/** The conversations that hold messages, in the two parts of the Inbox. */
export const friendsAndNonFriendsConversations = tolvaComputed<InboxSplit>({
  debugName: 'sortedConversationList',
  equals: Object.is,
  get: ({ get }) => {
    const chats = get(quickMessagesFragmentStore).get();
    const friends = get(orvelFriendsFragmentStoreState).get();
    const { hasData, loading, error } = fragmentsState([chats, friends]);
    if (!hasData || !chats.data) return { loading, error, withFriends: {}, rest: {} };

    // The texts of one service compare as their times do.
    const byTime = chats.data.conversations
      .flatMap((conversation) => {
        const { latestMessage } = conversation;
        return latestMessage ? [{ conversation, timestamp: latestMessage.timestamp }] : [];
      })
      .sort((one, other) => (one.timestamp < other.timestamp ? 1 : one.timestamp > other.timestamp ? -1 : 0))
      .map(({ conversation }) => conversation);
    const isWithFriend = (conversation: ChatConversation) =>
      friends.data?.has(getCounterPartId(conversation));
    return {
      loading,
      withFriends: toGroup(byTime.filter(isWithFriend)),
      rest: toGroup(byTime.filter((conversation) => !isWithFriend(conversation))),
    };
  },
});
