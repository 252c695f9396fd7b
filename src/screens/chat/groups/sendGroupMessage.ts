/*
 * Sends one message to a group as the signed-in user and returns what deliverMessage reports.
 */
import { ScreenName } from '#/base/routeNames';
import { getUser } from '#/data/user/userState';
import { groupChatFragmentStore } from '#/rtm/stores/chatState';
import type { Tolva } from '#/state';
import {
  deliverMessage,
  hasToWait,
  type OutgoingChatMessage,
  toPropertyBag,
} from '../conversation/deliverMessage';

export async function sendGroupMessage(
  tolva: Tolva,
  channelId: string,
  message: OutgoingChatMessage,
): Promise<boolean> {
  const { text, messageType } = message;
  const user = getUser(tolva).data;
  // False means that nothing was handed over: sending has to wait, or the user isn't loaded and
  // there is no network id to send as.
  if (hasToWait(tolva) || !user) return false;
  return deliverMessage(tolva, ScreenName.GroupChat, messageType, () =>
    tolva.getUntracked(groupChatFragmentStore).sendMessage(channelId, {
      keyOrText: text,
      messageType,
      ownPlayerNetworkId: user.personaInfo.playerNetworkId,
      propertyBag: toPropertyBag(message),
    }),
  );
}
