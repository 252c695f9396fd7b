import { toAccountPlayerId } from '#/data/playerIdentity';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { usePlayerInfos } from '#/data/players/playerInfoAccessors';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { type ConversationResult, useConversation } from '../conversation/useConversation';

/** The most people in a group, the user included. */
export const GROUP_MEMBERS_MAX_SIZE = 16;
export const GROUP_CHAT_CREATE_MAX_MEMBERS = GROUP_MEMBERS_MAX_SIZE - 1;

/** Who belongs to the group and who is invited. Use it in an observer, as all of these. */
export function useGroupMemberOrvelTovakPlayerIds(
  channelId: string,
): Record<'members' | 'invitees', string[]> {
  const { members = [], invitees = [] } = useGroupChatFragmentStore().get().data?.getPeople(channelId) ?? {};
  return { members: members.map(toAccountPlayerId), invitees: invitees.map(toAccountPlayerId) };
}

/** Members first, then those invited, as far as they are known. */
export function useGroupMembersInfo(channelId: string): PlayerInfo[] {
  const { members, invitees } = useGroupMemberOrvelTovakPlayerIds(channelId);
  return usePlayerInfos([...members, ...invitees]).data;
}

export function useGroupConversation(channelId: string): ConversationResult {
  const fragment = useGroupChatFragmentStore().get();
  return useConversation({ fragment, conversation: fragment.data?.getConversation(channelId) });
}
