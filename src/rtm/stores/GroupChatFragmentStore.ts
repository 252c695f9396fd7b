/*
 * Copies the group manager of the current session into this store's fragment and runs group
 * actions on it. The autorun in init does the copying; it runs again when the session fragment
 * changes or the manager opens. The actions take their manager from the inherited waitForManager,
 * so a call made while the fragment is loading is held until a manager is open, and rejects if the
 * sign-in ends first.
 */
import { autorun, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import type { Tolva } from '#/state';
import type { RtmSession } from '../conversations/quickMessageFactory';
import type { GroupChatConversation } from '../groups/GroupChatConversation';
import type { GroupChatManager } from '../groups/GroupChatManager';
import type { GroupInvite } from '../groups/GroupServiceClient';
import { ConversationsFragmentStore } from './ConversationsFragmentStore';

/** The user's groups, each named by the id that it shares with its channel. What is asked for waits for a connection. */
export class GroupChatFragmentStore extends ConversationsFragmentStore<GroupChatManager> {
  constructor(tolva: Tolva) {
    super(tolva, 'GroupChat');
  }

  /** Follows the connection until the returned function is called. The last one's groups stay until the next one's are open. */
  init(chatManagers: SingletonFragmentStore<RtmSession>): Disposer {
    return autorun(() => {
      const { data, loading, error, uninitialized } = chatManagers.get();
      const next = data?.groupChatManager;
      // Strictly false: with no session isOpen is undefined, so the missing manager is passed on
      // rather than the old one being kept.
      const isOpening = next?.isOpen === false;
      // The old data is read untracked, or the autorun would depend on the very fragment it
      // writes.
      this.get().update({
        data: isOpening ? untracked(() => this.get().data) : next,
        loading: loading || isOpening,
        error,
        uninitialized,
      });
    });
  }

  /**
   * Unlike sendMessage, the group actions run once: a NotSentError from the manager goes to the
   * caller.
   */
  async createGroup(playerIds: readonly string[]): Promise<GroupChatConversation> {
    return (await this.waitForManager()).createGroup(playerIds);
  }

  async inviteToGroup(channelId: string, playerIds: readonly string[]): Promise<void> {
    await (await this.waitForManager()).inviteToGroup(channelId, playerIds);
  }

  async deleteGroup(channelId: string): Promise<void> {
    await (await this.waitForManager()).deleteGroup(channelId);
  }

  async leaveGroup(channelId: string): Promise<void> {
    await (await this.waitForManager()).leaveGroup(channelId);
  }

  async fetchInvites(): Promise<void> {
    await (await this.waitForManager()).fetchInvites();
  }

  async acceptInvite({ groupId }: GroupInvite): Promise<void> {
    await (await this.waitForManager()).acceptInvite(groupId);
  }

  async declineInvite({ groupId }: GroupInvite): Promise<void> {
    await (await this.waitForManager()).declineInvite(groupId);
  }
}
