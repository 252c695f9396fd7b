import { observable } from 'mobx';
import type { SignIn } from '#/state';
import type { GroupPeople } from '../groups/GroupChatConversation';

/** What holds for the user's chats whichever connection is the current one. It ends with the sign-in. */
export class ChatMemory {
  /** The time of the newest message that the user has read, by channel. A new connection may not have been told yet. */
  readonly readUntil = observable.map<string, string>();
  readonly answeredInvites = observable.set<string>();
  /** Who belongs to each group, for when the group service fails. */
  readonly groups = new Map<string, GroupPeople>();

  constructor(signIn: SignIn) {
    signIn.onEnd(() => {
      this.readUntil.clear();
      this.answeredInvites.clear();
      this.groups.clear();
    });
  }
}
