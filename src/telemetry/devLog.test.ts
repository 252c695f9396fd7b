/*
 * Tests the developer log through its public members: the limit on entries, the filters, the
 * silence of store builds and the shared text. Each test builds its own state container and
 * manager, so entries, numbers and filters don't carry over.
 */
import { appNativeConfigState } from '#/device/environment';
import { uses24HourClock } from '#/platform/deviceLocale';
import { shareText } from '#/platform/shareText';
import { Environment } from '#/platform/tovakMobileModule';
import { Tolva } from '#/state';
import { DevLogManager, DevLogType } from './devLog';

jest.mock('#/platform/shareText');
jest.mock('#/platform/deviceLocale', () => ({ uses24HourClock: jest.fn() }));

const createLog = (environment = Environment.Dev) => {
  const tolva = new Tolva();
  // The store-build test depends on this config: without one the manager counts as enabled.
  tolva.addExternalSingletonState(appNativeConfigState, { environment });
  return new DevLogManager(tolva);
};
const messages = (log: DevLogManager) => log.logs.map(({ message }) => message);

// The push entry gets number 0 and the chat entries 1 to 100. That makes 101 additions, so the
// push entry drops out of both the list and the counts, and "99" with number 100 stands first.
// Clearing empties the list but not the counter, hence 101 next.
test('the newest 100 entries are kept and counted by type, and numbers go on after a clear', () => {
  const log = createLog();
  log.addLog({ type: DevLogType.Push, message: 'first' });
  for (let i = 0; i < 100; i++) log.addLog({ type: DevLogType.Chat, message: String(i) });
  expect(log.logs).toHaveLength(100);
  expect(log.logs[0]).toMatchObject({ uid: 100, message: '99' });
  expect(log.stats).toEqual(new Map([[DevLogType.Chat, 100]]));
  log.clear();
  log.addLog({ type: DevLogType.App, message: 'next' });
  expect(log.logs).toMatchObject([{ uid: 101 }]);
});

test("a view's own selection wins over the developer's filters", () => {
  const log = createLog();
  log.addLog({ type: DevLogType.Push, message: 'push' });
  log.addLog({ type: DevLogType.Chat, message: 'chat' });
  log.toggleFilter(DevLogType.Push);
  expect(messages(log)).toEqual(['push']);
  log.setFiltersOverride(new Set([DevLogType.Chat]));
  expect(messages(log)).toEqual(['chat']);
  // Without the override the developer's Push filter applies again; the toggle after it removes
  // that filter, and an empty selection shows everything.
  log.setFiltersOverride(undefined);
  log.toggleFilter(DevLogType.Push);
  expect(messages(log)).toEqual(['chat', 'push']);
});

test('a store build keeps nothing', () => {
  const log = createLog(Environment.ProdStore);
  log.addLog({ type: DevLogType.App, message: 'secret' });
  // Looks at `data` and not `logs`, so a filter can't be the reason for the empty result.
  expect(log.data).toEqual([]);
});

test.each([
  [15, false, '03:07:09:042 Push second\n03:07:09:042 App first'],
  [0, false, '12:07:09:042 Push second\n12:07:09:042 App first'],
  [15, true, '15:07:09:042 Push second\n15:07:09:042 App first'],
])('it is shared line by line, at %i hours with a 24-hour clock: %s', async (hours, has24Hours, text) => {
  // The date is built from local parts and formatted by local parts, so the expected text holds in
  // any time zone. On a 12-hour clock 15 becomes 03, and 0 becomes 12.
  jest.useFakeTimers({ now: new Date(2026, 4, 3, hours, 7, 9, 42) });
  jest.mocked(uses24HourClock).mockReturnValue(has24Hours);
  const log = createLog();
  log.addLog({ type: DevLogType.App, message: 'first' });
  log.addLog({ type: DevLogType.Push, message: 'second' });
  await log.exportLogsToClipboard();
  expect(shareText).toHaveBeenLastCalledWith(text);
  jest.useRealTimers();
});
