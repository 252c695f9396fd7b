/*
 * Wraps a client factory so that each connection it opens comes with two conversation managers of
 * its own. Managers, router and connection depend on each other in a circle: the managers get the
 * connection as a promise, while the connection needs the router for its channel types and
 * incoming data. Received items go to the router first, and to the caller's receiveData only when
 * the router doesn't take them. The memory is handed in from outside and shared by successive
 * connections.
 */
import { keepTrying } from '#/data/askAgain';
import { ChannelMessageType, ChatChannelsRequestV2, InviteChannelScope } from '#/proto/rtm/v1/rtm';
import type { Tolva } from '#/state';
import type { ClientFactory } from '../connection/ClientFactory';
import type { SessionClient, SessionParams, UserParams } from '../connection/session';
import { GroupChatManager, type GroupChatOptions } from '../groups/GroupChatManager';
import type { KeepTrying } from './BaseConversationManager';
import type { ChatMemory } from './ChatMemory';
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
  tolva: Tolva,
  validateSender: ValidateSender,
  groupChat: GroupChatOptions,
  memory: ChatMemory,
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
    const { lifetime, playerId } = params;
    // Retries end with the connection, once its lifetime is disposed.
    const persist: KeepTrying = (attempt) => keepTrying(tolva, () => !lifetime.disposed, attempt);
    const conversationManager = new QmConversationManager(session, playerId, persist, memory, validateSender);
    const groupChatManager = new GroupChatManager(session, playerId, persist, memory, groupChat);
    // Has to be assigned before the first await: the callback above runs as a microtask and reads
    // router, which would throw a ReferenceError if still uninitialized.
    const router = new RtmDataRouter(conversationManager, groupChatManager);

    const client = await session;
    await Promise.all([conversationManager.initialize(), groupChatManager.initialize()]);
    // The spread copies own enumerable properties only, so what a client inherits from a prototype
    // isn't carried over.
    return { ...client, conversationManager, groupChatManager };
  };
}
