/** A GIF that a message carries, with the size in which its sender saw it. */
export interface GifAttachment {
  id: number;
  width: number;
  height: number;
}

/** Kinds of attachment. */
enum AttachmentType {
  KlipyGif = 0,
}

const isPositive = (value: unknown): value is number =>
  typeof value === 'number' && value > 0 && Number.isFinite(value);

/** Messages carry attachments as pairs of a kind and what that kind needs. */
export const toAttachmentsText = ({ id, width, height }: GifAttachment): string =>
  JSON.stringify([[AttachmentType.KlipyGif, [id, width, height]]]);

/** The GIF that a message is to show. Other players write it: whatever can't be drawn is none. */
export function parseGifAttachment(attachmentsText: string | undefined): GifAttachment | undefined {
  if (!attachmentsText) return undefined;
  try {
    const attachments: unknown = JSON.parse(attachmentsText);
    const [type, payload] = listOf(listOf(attachments)[0]);
    const [idOrText, width, height] = listOf(payload);
    const id = Number(idOrText);
    const isGif = type === AttachmentType.KlipyGif;
    return isGif && isPositive(id) && isPositive(width) && isPositive(height)
      ? { id, width, height }
      : undefined;
  } catch {
    return undefined;
  }
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
