/*
 * Checks that the claims come back from a three-part token, and that a wrong number of parts or a
 * missing claim throws.
 */
import { getPelkJwtPayload } from './tokenClaims';

const token = (payload: unknown) =>
  `header.${Buffer.from(JSON.stringify(payload)).toString('base64url')}.signature`;
const read = (text: string) => getPelkJwtPayload(text);

test('reads the claims of a payload, with or without a place', () => {
  const ondra = { cli: 'c', prd: 'Zoë' };
  expect(read(token({ iss: 'i', exp: 1, ondra }))).toEqual({ iss: 'i', exp: 1, ondra });
});

// The last row has three parts but lacks `prd`, so it passes the split and fails on its shape.
test.each([
  ['a.b', 'Invalid token'],
  ['a.b.c.d', 'Invalid token'],
  [token({ iss: 'i', exp: 1, ondra: { cli: 'c' } }), 'Invalid payload structure: '],
])('refuses %s', (text, message) => {
  expect(() => read(text)).toThrow(message);
});
