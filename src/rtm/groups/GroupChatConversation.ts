/*
 * Extends a conversation with two observable lists of people, members and invitees. Only the
 * references are observed, so each change assigns a new array; pushing into one would go
 * unnoticed.
 */
import { action, makeObservable, observableRef } from 'mobx';
import { BaseConversation } from '../conversations/BaseConversation';
import type { BaseConversationManager } from '../conversations/BaseConversationManager';

/** Who belongs to a group, by publisher account id. */
export interface GroupPeople {
  members: readonly string[];
  /** Who is invited and has not joined yet. */
  invitees: readonly string[];
}

/** The chat of a group. */
export class GroupChatConversation extends BaseConversation implements GroupPeople {
  members: readonly string[] = [];
  invitees: readonly string[] = [];

  constructor(manager: BaseConversationManager<GroupChatConversation>, channelId: string) {
    super(manager, channelId);
    makeObservable(this, {
      members: observableRef,
      invitees: observableRef,
      setPeople: action,
      addMember: action,
      removeMember: action,
      addInvitees: action,
    });
  }

  setPeople({ members, invitees }: GroupPeople): void {
    this.members = members;
    this.invitees = invitees;
  }

  addMember(playerId: string): void {
    // A repeated join leaves the members as they are, while the invitation is cleared either way.
    if (!this.members.includes(playerId)) this.members = [...this.members, playerId];
    this.invitees = this.invitees.filter((id) => id !== playerId);
  }

  removeMember(playerId: string): void {
    this.members = this.members.filter((id) => id !== playerId);
  }

  addInvitees(playerIds: readonly string[]): void {
    // With members [a] and invitees [b], inviting [a, b, c] gives [b, c]: members are skipped and
    // the Set drops repeats, keeping the earlier order.
    const invited = playerIds.filter((id) => !this.members.includes(id));
    this.invitees = [...new Set([...this.invitees, ...invited])];
  }
}
