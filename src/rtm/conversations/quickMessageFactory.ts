import { ChannelMessageType, ChatChannelsRequestV2, InviteChannelScope } from '#/proto/rtm/v1/rtm';
import type { ClientFactory } from '../connection/ClientFactory';
import type { SessionClient, SessionParams, UserParams } from '../connection/session';
import { QmConversationManager, type ValidateSender } from './QmConversationManager';
import { type GroupConversations, RtmDataRouter } from './RtmDataRouter';

/** A connection with the conversations that live on it. */
export interface RtmSession extends SessionClient {
  conversationManager: QmConversationManager;
}

/** Group chat that is switched off: no channel is one of its own, and what arrives for groups changes nothing. */
const noGroups: GroupConversations = {
  isEnabled: false,
  getChannelTypes: () => [],
  hasConversation: () => false,
  handleIncomingMessage: () => Promise.resolve(),
  handleGroupInvite: () => Promise.resolve(),
  handleMembershipChange: () => Promise.resolve(),
};

/** Gives each connection conversations of its own. It counts as connected once they are open. */
export function quickMessageFactory(
  factory: ClientFactory<SessionParams, SessionClient>,
  validateSender: ValidateSender,
): ClientFactory<UserParams, RtmSession> {
  return async (params) => {
    // Connecting begins when those are made who wait for it.
    const session: Promise<SessionClient> = Promise.resolve().then(() =>
      factory({
        ...params,
        channelRequest: ChatChannelsRequestV2.fromPartial({
          inviteChannelScope: InviteChannelScope.CROSS_GAME,
          includeLastMessageInfo: true,
          includeUnreadMessageInfo: true,
          unreadMessageTypes: [ChannelMessageType.TEXT_MESSAGE],
          includeCustomProperties: false,
          channelTypes: router.getChannelTypes(),
        }),
        receiveData: (item) => {
          if (!router.onReceivedData(item)) params.receiveData(item);
        },
      }),
    );
    const conversationManager = new QmConversationManager(session, params.playerId, validateSender);
    const router = new RtmDataRouter(conversationManager, noGroups);

    const client = await session;
    await conversationManager.initialize();
    return { ...client, conversationManager };
  };
}
