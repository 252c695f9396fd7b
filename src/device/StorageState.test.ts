/*
 * Runs StorageState against a mocked device storage that keeps its texts in a map. The tests cover
 * defaults, merging, the order of operations on one key, failures and keys given as functions. One
 * StorageState serves them all; only the map is emptied between tests.
 */
import { deviceStorage } from '#/platform/storage';
import { StorageState } from './StorageState';

jest.mock('#/platform/storage');

const texts = new Map<string, string>();
const defaults = { count: 0, nested: { a: 1, b: 2 }, seen: false };
const storage = new StorageState();
/**
 * Reads the map directly, past StorageState, to show what was really written.
 */
const stored = (key: string) => JSON.parse(texts.get(key) ?? 'null') as unknown;

// The mocked write fills the map at once, before its promise is awaited.
beforeEach(() => {
  texts.clear();
  jest.spyOn(console, 'error').mockImplementation(() => {});
  jest.mocked(deviceStorage.getItem).mockImplementation((key) => Promise.resolve(texts.get(key) ?? null));
  jest.mocked(deviceStorage.setItem).mockImplementation((key, text) => {
    texts.set(key, text);
    return Promise.resolve();
  });
});

test('what was never stored reads as the default, which is stored then', async () => {
  await expect(storage.getItem('k', defaults)).resolves.toEqual(defaults);
  expect(stored('k')).toEqual(defaults);
});

// The merge is shallow: the stored nested object has no b, and the default's b of 2 isn't filled
// in.
test('stored fields replace those of the default whole', async () => {
  texts.set('k', '{"nested":{"a":5}}');
  await expect(storage.getItem('k', defaults)).resolves.toEqual({ count: 0, nested: { a: 5 }, seen: false });
});

// The read comes first and stores the defaults, so the updates find a record. Each then builds on
// the result of the one before.
test('no change is lost to another that is made meanwhile', async () => {
  await Promise.all([
    storage.getItem('k', defaults),
    storage.updateItem<typeof defaults>('k', { count: 1 }),
    storage.updateItem<typeof defaults>('k', { seen: true }),
  ]);
  expect(stored('k')).toEqual({ ...defaults, count: 1, seen: true });
});

// The update runs first, finds nothing and rejects; the write queued behind it must still go
// through.
test('an update needs a stored record, and a failure holds up nobody', async () => {
  const failed = storage.updateItem('k', { count: 1 });
  const written = storage.setItem('k', defaults);
  await expect(failed).rejects.toThrow('Failed to read previous value');
  await expect(written).resolves.toBe(defaults);
});

// The read mustn't overwrite the broken text with defaults. The update writes just seen, and the
// last read fills in count and nested from the defaults.
test('a corrupt text fails the read and stays until the next change takes its place', async () => {
  texts.set('k', '{"cou');
  await expect(storage.getItem('k', defaults)).rejects.toThrow();
  expect(texts.get('k')).toBe('{"cou');
  await storage.updateItem<typeof defaults>('k', { seen: true });
  await expect(storage.getItem('k', defaults)).resolves.toEqual({ ...defaults, seen: true });
});

// The same function leads to two records because the user changes between the calls.
test('a key given as a function is asked at each operation', async () => {
  let user = 'a';
  const key = () => `theme_${user}`;
  await storage.setItem(key, { id: 1 });
  user = 'b';
  await storage.setItem(key, { id: 2 });
  expect([...texts.keys()]).toEqual(['theme_a', 'theme_b']);
});
