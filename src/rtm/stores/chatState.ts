import { tolvaComputed, tolvaSingleton, tolvaState } from '#/state';
import { QuickMessagesFragmentStore } from './QuickMessagesFragmentStore';

export const [quickMessagesFragmentStore, useQuickMessagesFragmentStore] = tolvaSingleton({
  debugName: 'quickMessagesFragmentStoreState',
  create: (tolva) => new QuickMessagesFragmentStore(tolva),
});

/** What is unread in all one-to-one conversations together. */
export const unreadChatMessagesCount = tolvaComputed({
  debugName: 'unreadChatMessagesCount',
  get: ({ get }) => {
    const conversations = get(quickMessagesFragmentStore).get().data?.conversations ?? [];
    return conversations.reduce((sum, { unreadMessages }) => sum + unreadMessages, 0);
  },
});

/** The service refuses the user's login because of their age. */
export const quickMessageUnderageLoginFailureState = tolvaState({
  debugName: 'quickMessageUnderageLoginFailure',
  default: false,
  userBound: true,
});
