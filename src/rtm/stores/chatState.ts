/*
 * Defines the shared chat objects that the rest of the app asks a tolva for. Each create function
 * receives the tolva it belongs to, so two tolvas, such as the two phones of a test, have separate
 * clients and stores. The client feeds the connection store, and the two conversation stores
 * follow that one; runChat does this wiring, because creating the objects does not.
 */
import { signInState, tolvaComputed, tolvaSingleton, tolvaState } from '#/state';
import { ChatManagersFragmentStore } from './ChatManagersFragmentStore';
import { GroupChatFragmentStore } from './GroupChatFragmentStore';
import { QuickMessageClient } from './QuickMessageClient';
import { QuickMessageClientBridge } from './QuickMessageClientBridge';
import { QuickMessagesFragmentStore } from './QuickMessagesFragmentStore';

export const [quickMessagesClient] = tolvaSingleton({
  debugName: 'quickMessagesClient',
  // The bridge also gets the sign-in state, which the client itself is not handed.
  create: (tolva) => new QuickMessageClientBridge(new QuickMessageClient(tolva), tolva.get(signInState)),
});

export const [chatManagersFragmentStore] = tolvaSingleton({
  debugName: 'chatManagersStoreState',
  create: (tolva) => new ChatManagersFragmentStore(tolva),
});

export const [quickMessagesFragmentStore, useQuickMessagesFragmentStore] = tolvaSingleton({
  debugName: 'quickMessagesFragmentStoreState',
  create: (tolva) => new QuickMessagesFragmentStore(tolva),
});

export const [groupChatFragmentStore, useGroupChatFragmentStore] = tolvaSingleton({
  debugName: 'groupChatFragmentStoreState',
  create: (tolva) => new GroupChatFragmentStore(tolva),
});

/** What is unread in all one-to-one conversations together. */
export const unreadChatMessagesCount = tolvaComputed({
  debugName: 'unreadChatMessagesCount',
  get: ({ get }) => {
    // Without a connection's data there are no conversations, and the count is 0 instead of
    // undefined.
    const conversations = get(quickMessagesFragmentStore).get().data?.conversations ?? [];
    // Counts of 2, 0 and 3 give 5.
    return conversations.reduce((sum, { unreadMessages }) => sum + unreadMessages, 0);
  },
});

/** The service refuses the user's login because of their age. */
export const quickMessageUnderageLoginFailureState = tolvaState({
  debugName: 'quickMessageUnderageLoginFailure',
  default: false,
  userBound: true,
});
