/*
 * Runs the provider's language switch against the real locale runtime, with the native bindings,
 * the storage and the device's locales replaced by mocks. `start` installs the stored locale
 * before it renders the hook, in the order that the provider expects. The runtime and the mocked
 * storage live as long as the file, so what one test switches is still there for the next.
 */
import { act, renderHook } from '@testing-library/react-native';
import { globalEventEmitter } from '#/base/globalEventEmitter';
import { LocaleProvider, useLocale } from './LocaleProvider';
import { getCurrentLocale, initTranslations } from './locale';
import { isRTL } from './translate';

const mockChangeLocale = jest.fn<Promise<void>, [{ locale: string }]>();
jest.mock('#/bridge/tovakBindingsState', () => ({
  useTovakBindings: () => ({ Utilities: { changeLocale: mockChangeLocale } }),
}));
const mockStorage = new Map([['appLocale', 'en-us']]);
jest.mock('#/platform/storage', () => ({
  deviceStorage: {
    getItem: (key: string) => Promise.resolve(mockStorage.get(key) ?? null),
    setItem: (key: string, text: string) => Promise.resolve(void mockStorage.set(key, text)),
  },
}));
jest.mock('#/platform/deviceLocale', () => ({ preferredLocales: () => [], uses24HourClock: () => false }));

async function start() {
  await initTranslations();
  return renderHook(useLocale, { wrapper: LocaleProvider }).result;
}

test('a switch tells the native part, marks the chosen language and restarts the app a second later', async () => {
  mockChangeLocale.mockResolvedValue(undefined);
  const restart = jest.fn();
  globalEventEmitter.on('triggerRestart', restart);
  const result = await start();
  // Faked only after start-up, so that the restart's delay can be stepped through to the
  // millisecond.
  jest.useFakeTimers();
  await act(() => result.current.updateLocale('de-de'));
  expect(mockChangeLocale).toHaveBeenCalledWith({ locale: 'de-DE' });
  expect(result.current).toMatchObject({ locale: 'en-us', updatingToLocale: 'de-de' });
  jest.advanceTimersByTime(999);
  expect(restart).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(restart).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});

test.each([
  ['fails', () => Promise.reject(new Error('native')), 'native'],
  ['never ends', () => new Promise<never>(() => {}), 'No answer'],
])('a switch that %s rejects, and leaves everything as it was', async (_how, change, message) => {
  // The successful switch above has stored "de-de"; these cases start from English again.
  mockStorage.set('appLocale', 'en-us');
  mockChangeLocale.mockImplementation(change);
  const result = await start();
  jest.useFakeTimers();
  await act(async () => {
    // The expectation is attached before the clock moves, so the rejection already has a handler
    // when it comes.
    const rejects = expect(result.current.updateLocale('ar-sa')).rejects.toThrow(message);
    await jest.advanceTimersByTimeAsync(10_000);
    await rejects;
  });
  jest.useRealTimers();
  expect(result.current.updatingToLocale).toBeUndefined();
  // By the time the native call fails, Arabic has been installed and stored, so these values prove
  // that it was undone.
  expect([getCurrentLocale(), isRTL(), mockStorage.get('appLocale')]).toEqual(['en-us', false, 'en-us']);
});
