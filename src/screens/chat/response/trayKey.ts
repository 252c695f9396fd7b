import { MessageType } from '#/proto/rtm/v1/rtm';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import type { TovakMessage } from '../messages/TovakMessage';

/** After so long, a conversation starts anew. */
const REPLY_AGE_LIMIT_MS = 18 * 60 * 60_000;

/** The quick message to which replies are proposed. */
export function getTrayKey(newest?: TovakMessage, focused?: TovakMessage): QuickMessageKey | undefined {
  const getKey = ({ messageType, quickMessageKey }: TovakMessage) =>
    messageType === MessageType.QUICK_MESSAGE ? quickMessageKey : undefined;
  if (focused) return getKey(focused);
  if (!newest || Date.now() - newest.messageCreatedMs > REPLY_AGE_LIMIT_MS) return QuickMessageKey.HEY_THERE;
  return newest.isReceived ? getKey(newest) : undefined;
}
