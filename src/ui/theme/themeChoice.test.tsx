/*
 * Tests choosing and restoring a theme against a real store whose storage and metrics are replaced
 * by recorders. Reads stay pending until a test settles them, which lets it decide the order in
 * which two users' answers arrive.
 */
import { storageState } from '#/device/StorageState';
import { Tolva } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';
import { chooseTheme, currentThemeState, restoreTheme } from './themeChoice';
import { TovakThemeId } from './colors';
import { VeldraTheme } from './themes';

// The mocked descriptors serve only as keys into the `services` map in `setUp`.
jest.mock('#/telemetry/metricClientState', () => ({ metricClientState: { name: 'metrics' } }));
jest.mock('#/device/StorageState', () => ({ storageState: { name: 'storage' } }));

/** A store whose storage answers when the test says so. */
function setUp() {
  const tolva = new Tolva();
  const writes: [key: string, themeId: string][] = [];
  const events: unknown[] = [];
  const reads: Record<string, { resolve: (themeId: string) => void; reject: (error: Error) => void }> = {};
  const services = new Map<unknown, unknown>([
    [
      storageState,
      {
        // The resolver is filed under the storage key as soon as the read starts. `restoreTheme`
        // starts it before its first await, so a test can settle it right after the call.
        getItem: (key: string) =>
          new Promise((resolve, reject) => {
            reads[key] = { resolve: (themeId) => resolve({ themeId }), reject };
          }),
        setItem: (key: string, { themeId }: { themeId: string }) => {
          writes.push([key, themeId]);
          return Promise.resolve();
        },
      },
    ],
    [metricClientState, { addEvent: (event: { value: string }) => events.push(event.value) }],
  ]);
  // Bound before the method is replaced; otherwise the fallback in the replacement would call
  // itself without end.
  const getUntracked = tolva.getUntracked.bind(tolva);
  tolva.getUntracked = ((descriptor: never) => services.get(descriptor) ?? getUntracked(descriptor)) as never;
  const currentId = () => tolva.getUntracked(currentThemeState)?.id;
  return { tolva, writes, events, reads, currentId };
}

jest.useFakeTimers();
// `findTheme` logs an unknown id, which one test provokes on purpose.
beforeEach(() => jest.spyOn(console, 'error').mockImplementation(() => {}));

test('a change is applied, kept for its user and reported; the same theme again is not', () => {
  const { tolva, writes, events, currentId } = setUp();
  chooseTheme(tolva, 'ann', TovakThemeId.Veldra);
  chooseTheme(tolva, 'ann', TovakThemeId.Veldra);
  expect([currentId(), writes, events]).toEqual(['veldra', [['currentThemeId_ann', 'veldra']], ['veldra']]);
});

test('an id that names no theme gives the default one', () => {
  const { tolva, currentId } = setUp();
  // Ids are compared with their case: `Veldra` isn't `veldra`.
  chooseTheme(tolva, 'ann', 'Veldra');
  expect(currentId()).toBe('default');
});

test("a choice that is read late never reaches the next user's theme or key", async () => {
  const { tolva, writes, reads, currentId } = setUp();
  let isAnnSignedIn = true;
  const anns = restoreTheme(tolva, 'ann', () => isAnnSignedIn);
  isAnnSignedIn = false;
  const bobs = restoreTheme(tolva, 'bob', () => true);
  // Bob's answer arrives first and Ann's afterwards, when her `isCurrent` is already false. Bob's
  // write appears because his theme differs from the undefined one before it.
  reads.currentThemeId_bob?.resolve('glacen');
  await bobs;
  reads.currentThemeId_ann?.resolve('veldra');
  await anns;
  expect([currentId(), writes]).toEqual(['glacen', [['currentThemeId_bob', 'glacen']]]);
});

test.each([
  ['cannot be read', new Error('broken storage')],
  ['is never read', undefined],
])('a choice that %s gives the default theme, not that of the last user', async (_, failure) => {
  const { tolva, writes, reads, currentId } = setUp();
  tolva.set(currentThemeState, VeldraTheme);
  void restoreTheme(tolva, undefined, () => true);
  if (failure) Object.values(reads)[0]?.reject(failure);
  // Lets the deadline pass for the read that never settles. The fallback sets the state directly,
  // so nothing is written.
  await jest.runAllTimersAsync();
  expect([currentId(), writes]).toEqual(['default', []]);
});
