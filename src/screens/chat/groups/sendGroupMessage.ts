import { ScreenName } from '#/base/routeNames';
import { getUser } from '#/data/user/userState';
import { groupChatFragmentStore } from '#/rtm/stores/chatState';
import type { Tolva } from '#/state';
import { deliverMessage, hasToWait, type OutgoingChatMessage } from '../conversation/deliverMessage';

export async function sendGroupMessage(
  tolva: Tolva,
  channelId: string,
  { text, messageType, inReplyTo }: OutgoingChatMessage,
): Promise<boolean> {
  const user = getUser(tolva).data;
  if (hasToWait(tolva) || !user) return false;
  return deliverMessage(tolva, ScreenName.GroupChat, messageType, () =>
    tolva
      .getUntracked(groupChatFragmentStore)
      .sendMessage(channelId, text, messageType, user.personaInfo.playerNetworkId, { inReplyTo }),
  );
}
