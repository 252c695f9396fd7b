/*
 * Copies the state of the connection store into the store of one-to-one conversations. The autorun
 * in init() reads the connection's fragment and writes the conversationManager found there, with
 * the loading and error flags, into this store's own fragment, which other callers read through
 * get().
 */
import { autorun } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import type { Tolva } from '#/state';
import type { QmConversationManager } from '../conversations/QmConversationManager';
import type { RtmSession } from '../conversations/quickMessageFactory';
import { ConversationsFragmentStore } from './ConversationsFragmentStore';

/** The one-to-one conversations. Players are named by their publisher account ids. */
export class QuickMessagesFragmentStore extends ConversationsFragmentStore<QmConversationManager> {
  constructor(tolva: Tolva) {
    super(tolva, 'QuickMessages');
  }

  /** Follows the connection until the returned function is called. */
  init(chatManagers: SingletonFragmentStore<RtmSession>): Disposer {
    // Runs once at once and again after a change to what it read. Without a connection, data
    // becomes undefined here too, so no conversations outlive the connection's data.
    return autorun(() => {
      const { data, loading, error, uninitialized } = chatManagers.get();
      this.get().update({ data: data?.conversationManager, loading, error, uninitialized });
    });
  }

  /**
   * Gives undefined instead of a promise while there is no manager.
   */
  setTyping(playerId: string): Promise<void> | undefined {
    return this.getManager()?.setTyping(playerId);
  }
}
