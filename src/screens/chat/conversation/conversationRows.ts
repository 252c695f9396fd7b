/*
 * Turns a list of messages into rows for display, with a time row before the first message and
 * after each long silence. Each message is compared with its neighbours to find where runs begin,
 * where the avatar stands and what is animated. Rows equal to those of the previous build are
 * handed back as the same objects, so a caller can tell by identity what has changed.
 */
import { isLongSilence } from '../messages/messageDates';
import type { TovakMessage } from '../messages/TovakMessage';

interface TimeDividerRow {
  key: string;
  timeMs: number;
  showAnimation: boolean;
}

export interface MessageRow {
  key: string;
  message: TovakMessage;
  /** The first of a run of messages by one sender. */
  addDivider: boolean;
  showAvatar: boolean;
  /** Comes in from the side. */
  showAnimation: boolean;
}

export type ConversationRow = TimeDividerRow | MessageRow;

/**
 * The union has no tag, so the message field tells the kinds apart; a time row must not get a
 * field of that name.
 */
export const isMessageRow = (row: ConversationRow): row is MessageRow => 'message' in row;

const RECENT_MS = 2000;

/** To a phone whose clock is behind, every message of the last while comes from the future. */
export const isRecent = ({ messageCreatedMs }: TovakMessage): boolean =>
  Math.abs(Date.now() - messageCreatedMs) < RECENT_MS;

/** The rows of a conversation, oldest first. Those that look as before are the same records. */
export function buildConversationRows(
  messages: readonly TovakMessage[],
  previousRows: readonly ConversationRow[] = [],
): ConversationRow[] {
  // Looked up by key and not by position, so rows can still be reused when older messages are put
  // in front.
  const previous = new Map(previousRows.map((row) => [row.key, row]));
  const rows: ConversationRow[] = [];
  const add = (row: ConversationRow) => {
    const before = previous.get(row.key);
    rows.push(before && isSameRow(before, row) ? before : row);
  };

  messages.forEach((message, index) => {
    const earlier = messages[index - 1];
    const later = messages[index + 1];
    // The first message has no earlier one and so gets a time row in any case.
    const isAfterSilence = !earlier || isLongSilence(earlier.messageCreatedMs, message.messageCreatedMs);
    if (isAfterSilence) {
      add({
        key: `time above ${message.id}`,
        timeMs: message.messageCreatedMs,
        showAnimation: !earlier && isRecent(message),
      });
    }
    // Looks at the sender alone: after a silence the same sender gets a time row but no divider.
    // For the first message undefined differs from the sender, which gives true.
    const addDivider = earlier?.orvelPlayerId !== message.orvelPlayerId;
    // The avatar closes a run of received messages. With no later message the sender check is
    // already true, so the time of the later one isn't read. A last message created 500 ms ago is
    // animated if it begins a run or follows a silence.
    add({
      key: message.id,
      message,
      addDivider,
      showAvatar:
        message.isReceived &&
        (later?.orvelPlayerId !== message.orvelPlayerId ||
          isLongSilence(message.messageCreatedMs, later.messageCreatedMs)),
      showAnimation: !later && (addDivider || isAfterSilence) && isRecent(message),
    });
  });
  return rows;
}

/**
 * Messages are compared by identity, so a new object for a message makes a new row even when its
 * content is equal.
 */
function isSameRow(one: ConversationRow, other: ConversationRow): boolean {
  if (isMessageRow(one) && isMessageRow(other)) {
    return (
      one.message === other.message &&
      one.addDivider === other.addDivider &&
      one.showAvatar === other.showAvatar &&
      one.showAnimation === other.showAnimation
    );
  }
  if (isMessageRow(one) || isMessageRow(other)) return false;
  return one.timeMs === other.timeMs && one.showAnimation === other.showAnimation;
}
