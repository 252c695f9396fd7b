import type { Disposable } from '#/base/Disposable';
import { ChannelMessageType, ChatChannelsRequestV2, InviteChannelScope } from '#/proto/rtm/v1/rtm';
import type { ClientFactory } from '../connection/ClientFactory';
import type { SessionClient, SessionParams, UserParams } from '../connection/session';
import { GroupChatManager, type GroupChatOptions } from '../groups/GroupChatManager';
import { QmConversationManager, type ValidateSender } from './QmConversationManager';
import { RtmDataRouter } from './RtmDataRouter';

/** A connection with the conversations that live on it. */
export interface RtmSession extends SessionClient {
  conversationManager: QmConversationManager;
  groupChatManager: GroupChatManager;
}

/** Gives each connection conversations of its own. It counts as connected once they are open. */
export function quickMessageFactory(
  factory: ClientFactory<SessionParams, SessionClient>,
  validateSender: ValidateSender,
  groupChat: (lifetime: Disposable) => GroupChatOptions,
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
    const groupOptions = groupChat(params.lifetime);
    const groupChatManager = new GroupChatManager(session, params.playerId, groupOptions);
    const router = new RtmDataRouter(conversationManager, groupChatManager);

    const client = await session;
    await Promise.all([conversationManager.initialize(), groupChatManager.initialize()]);
    void groupOptions.keepTrying(() => conversationManager.openRest());
    return { ...client, conversationManager, groupChatManager };
  };
}
