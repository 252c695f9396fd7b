/**
 * Converts between bytes and base64 text, in the standard alphabet and the URL one. The standard
 * pair does the work, three bytes to four characters at a time; the URL pair only swaps characters
 * and padding around it. Decoding is strict and throws on malformed text.
 */
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
const valueOf = new Map([...ALPHABET].map((character, value) => [character, value]));

export function bytesToBase64(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += 3) {
    // Missing bytes count as 0. For 1, 2, 3 the bits are 66051, which split into 0, 16, 8 and 3:
    // "AQID".
    const bits = (bytes[i]! << 16) | ((bytes[i + 1] ?? 0) << 8) | (bytes[i + 2] ?? 0);
    text += ALPHABET[bits >> 18]! + ALPHABET[(bits >> 12) & 63]!;
    text += i + 1 < bytes.length ? ALPHABET[(bits >> 6) & 63]! : '=';
    text += i + 2 < bytes.length ? ALPHABET[bits & 63]! : '=';
  }
  return text;
}

export function base64ToBytes(text: string): Uint8Array {
  if (text.length % 4 !== 0)
    throw new Error('Unable to parse base64 string, invalid length/missing padding.');
  const firstPadding = text.indexOf('=');
  const padding = firstPadding < 0 ? 0 : text.length - firstPadding;
  // "QQ=Q" has its first "=" at 2, which gives a padding of 2, but it doesn't end in "==" and so
  // fails.
  if (padding > 2 || (padding === 2 && !text.endsWith('==')))
    throw new Error('Unable to parse base64 string.');
  // "QQ==" gives 4 / 4 * 3 - 2 = 1 byte.
  const bytes = new Uint8Array((text.length / 4) * 3 - padding);
  for (let i = 0, at = 0; i < text.length; i += 4) {
    const bits = [...text.slice(i, i + 4)].reduce(
      (sum, character) => (sum << 6) | valueOfCharacter(character),
      0,
    );
    // The slice cuts the bytes that stand for padding; without it, set would throw a RangeError
    // past the end.
    bytes.set([(bits >> 16) & 255, (bits >> 8) & 255, bits & 255].slice(0, bytes.length - at), at);
    at += 3;
  }
  return bytes;
}

function valueOfCharacter(character: string): number {
  const value = character === '=' ? 0 : valueOf.get(character);
  if (value === undefined) throw new Error('Unable to parse base64 string.');
  return value;
}

/** The text with the "=" that its length lacks. */
export const base64Padding = (text: string): string => text + '='.repeat((4 - (text.length % 4)) % 4);

/**
 * Standard text passes too, since its characters aren't touched and full padding gains nothing.
 */
export const base64UrlToBytes = (text: string): Uint8Array =>
  base64ToBytes(base64Padding(text.replaceAll('-', '+').replaceAll('_', '/')));

export const bytesToBase64Url = (bytes: Uint8Array): string =>
  bytesToBase64(bytes).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
