import type { TovakMessage } from '../messages/TovakMessage';

/**
 * What a chat shows after its conversation was loaded anew, both lists oldest first. Older messages than a history
 * reaches stay, and so do newer ones. When the two have nothing in common, the shown messages go: there may be others
 * between them and the loaded ones.
 */
export function mergeMessages(
  shown: readonly TovakMessage[],
  loaded: readonly TovakMessage[],
): readonly TovakMessage[] {
  const oldest = loaded[0];
  const newest = loaded.at(-1);
  if (!oldest || !newest) return shown;

  const shownById = new Map(shown.map((message) => [message.id, message]));
  const loadedIds = new Set(loaded.map(({ id }) => id));
  const isConnected = shown.some(({ id }) => loadedIds.has(id));
  const others = shown.filter(({ id }) => !loadedIds.has(id));
  const merged = [
    ...(isConnected ? others.filter((message) => message.messageCreatedMs < oldest.messageCreatedMs) : []),
    // A message keeps its record, unless the one that it answers has come to light.
    ...loaded.map((message) => {
      const known = shownById.get(message.id);
      return known && Boolean(known.inReplyToMessage) === Boolean(message.inReplyToMessage) ? known : message;
    }),
    ...others.filter((message) => message.messageCreatedMs >= newest.messageCreatedMs),
  ];
  const isUnchanged =
    merged.length === shown.length && merged.every((message, index) => message === shown[index]);
  return isUnchanged ? shown : merged;
}
