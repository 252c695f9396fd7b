import { BaseConversation } from './BaseConversation';
import type { BaseConversationManager } from './BaseConversationManager';

/** A conversation with one other player. */
export class ChatConversation extends BaseConversation {
  constructor(
    manager: BaseConversationManager<ChatConversation>,
    channelId: string,
    /** The other player's publisher account id. */
    readonly counterPartPlayerId: string,
    /** False when the channel has more members than these two: what is written to one player never goes there. */
    readonly isPrivate = true,
  ) {
    super(manager, channelId);
  }
}
