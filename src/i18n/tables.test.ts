/*
 * Compares each translation table on disk with the English one: same keys in the same order, a
 * text for each key, and the same placeholders. Tables are read from the directory, so a new file
 * is tested without being listed here.
 */
import fs from 'node:fs';
import path from 'node:path';
import enUs from './tables/en-us.json';

type Table = Record<string, string>;

const directory = path.join(__dirname, 'tables');
const tables = fs
  .readdirSync(directory)
  .map((file): [string, Table] => [
    file,
    JSON.parse(fs.readFileSync(path.join(directory, file), 'utf8')) as Table,
  ]);

/**
 * Sorted, because a translation may name its placeholders in another order than English.
 */
const placeholders = (text: string) => (text.match(/%\w+%/g) ?? []).sort();
/**
 * The first entry is a banner, not a text, and is kept out of the checks on keys.
 */
const [banner, ...keys] = Object.keys(enUs);

describe.each(tables)('%s', (_file, table) => {
  test('has the English entries in their order', () => {
    expect(Object.keys(table)).toEqual([banner, ...keys]);
    expect(keys).toEqual([...keys].sort());
  });

  test('has a text for every key and none for the banner', () => {
    expect(table[banner!]).toBe('');
    expect(keys.filter((key) => !table[key]?.trim())).toEqual([]);
  });

  test('has the English placeholders, each once, and no stray percent sign', () => {
    const wrong = keys.filter((key) => {
      const names = placeholders(table[key]!);
      const expected = placeholders((enUs as Table)[key]!);
      return (
        names.join() !== expected.join() ||
        new Set(names).size !== names.length ||
        table[key]!.replace(/%\w+%/g, '').includes('%')
      );
    });
    expect(wrong).toEqual([]);
  });
});
