/*
 * Compares the base64 functions with Node's Buffer and checks that bytes come back unchanged.
 */
import { base64ToBytes, base64UrlToBytes, bytesToBase64, bytesToBase64Url } from './base64';

// Lengths 0 to 4 cover each padding. The last sample starts with "+/++", so both characters that
// differ between the alphabets occur.
test.each([[[]], [[0]], [[255, 254]], [[1, 2, 3]], [[251, 255, 190, 63]]])(
  '%p survives both alphabets',
  (numbers) => {
    const bytes = Uint8Array.from(numbers);
    const text = bytesToBase64(bytes);
    expect(text).toBe(Buffer.from(bytes).toString('base64'));
    expect(bytesToBase64Url(bytes)).toBe(Buffer.from(bytes).toString('base64url'));
    expect(base64ToBytes(text)).toEqual(bytes);
    expect(base64UrlToBytes(bytesToBase64Url(bytes))).toEqual(bytes);
    expect(base64UrlToBytes(text)).toEqual(bytes);
  },
);

// In order: length, too much padding, padding inside, foreign character.
test.each([
  ['QQ', 'invalid length/missing padding.'],
  ['Q===', 'Unable to parse base64 string.'],
  ['QQ=Q', 'Unable to parse base64 string.'],
  ['Q Q=', 'Unable to parse base64 string.'],
])('%p fails', (text, message) => {
  expect(() => base64ToBytes(text)).toThrow(message);
});
