import type { SessionClient } from '../connection/session';
import type { QmConversationManager } from '../conversations/QmConversationManager';

/** A connection with the conversations that live on it. */
export interface RtmSession extends SessionClient {
  conversationManager: QmConversationManager;
}
