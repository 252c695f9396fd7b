/*
 * Runs schemas against values they must accept or refuse, then looks at the errors they leave:
 * their paths, their reset by the next test, and what remains after parseString throws. The two
 * tables feed shared bodies, so a further case takes only another row.
 */
import { t } from './t';
import { emptyResponse, GoogleDurationParser, GoogleTimestampParser } from './fields';

enum Size {
  SMALL = 'small',
}

enum Change {
  NONE = 0,
  ADDED = 1,
}

/**
 * Only c accepts null, through nullable. For a and b just undefined counts as absence, so { a:
 * null } and { b: null } are refused.
 */
const member = t.object({ a: t.optional(t.string) }, { b: t.string, c: t.optional(t.nullable(t.string)) });

test.each([
  ['any record answers a call without content', emptyResponse, [{}, { x: 1 }], [undefined, null, '', 1, []]],
  [
    'absent and null members differ',
    member,
    [{}, { a: 'x' }, { c: null }, { z: 1 }],
    [{ a: null }, { b: null }],
  ],
  ['a list is tested item by item', t.array(t.number), [[], [1]], [[1, 'x'], {}, undefined]],
  ['a map is tested member by member', t.map(t.number), [{}, { a: 1 }], [{ a: 'x' }, [], null]],
  ['a text enumeration is exact', t.enum(Size), ['small'], ['SMALL', undefined]],
  ['a numeric one refuses its names', t.enum(Change), [1], ['ADDED', 9, undefined]],
  ['an unspecified value may be missing', t.enum(Change, Change.NONE), [0, 1, undefined], [9, null]],
  ['either of two', t.union2(t.number, t.string), [1, 'x'], [true]],
  ['a time needs its fraction', GoogleTimestampParser, [{ seconds: 1, nanos: 0 }], [{ seconds: 1 }]],
  ['a duration does not', GoogleDurationParser, [{ seconds: 1 }], [{}]],
])('%s', (_name, schema, accepted: unknown[], refused: unknown[]) => {
  // Pairing the value with its result makes a failed assertion show which value of the row broke
  // it.
  for (const value of accepted) expect([value, schema.validate(value)]).toEqual([value, true]);
  for (const value of refused) expect([value, schema.validate(value)]).toEqual([value, false]);
});

test('errors say where the fault lies and last until the next test', () => {
  const schema = t.object({ list: t.array(t.object({ name: t.union2(t.string, t.number) })) });
  expect(schema.validate({ list: [{ name: 1 }, { name: true }] })).toBe(false);
  // Item 0 is a number, so union2 passes it and cuts away the error its string branch left. Item 1
  // fails both branches at this path.
  expect(schema.getLastErrors().join()).toContain('$.list[1].name: ');
  expect(schema.validate({ list: [{ name: 1 }] })).toBe(true);
  expect(schema.getLastErrors()).toEqual([]);
});

test('a predicate of its own reports at its path', () => {
  const even = t.custom<number>((value, path, report) => {
    if (typeof value === 'number' && value % 2 === 0) return true;
    report(path, 'odd');
    return false;
  });
  const schema = t.array(even);
  schema.validate([2, 3]);
  expect(schema.getLastErrors()).toEqual(['$[1]: odd']);
});

// The first text fails in JSON.parse; the second is valid JSON but no object. Either way one error
// is left.
test.each(['{', '"text"'])('parseString refuses %s', (text) => {
  const schema = t.object({});
  expect(() => schema.parseString(text)).toThrow();
  expect(schema.getLastErrors()).toHaveLength(1);
});
