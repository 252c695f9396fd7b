import type { ConversationView } from '../chat/conversation/useConversation';
import type { PlayerReport } from './PlayerReport';

export interface ReportStepProps {
  report: PlayerReport;
  /** With the player, once it has loaded. */
  conversation: ConversationView | undefined;
  /** Leaves the report, whatever its step. */
  close: () => void;
}
