/*
 * Renders the whole app over mocked native parts and follows its start to one of two ends. The
 * first test presses the sign-in button and waits for the friends screen behind it. The table test
 * spoils one step of the start, by a throw or by a promise that never settles, and expects the
 * same error text and a hidden splash from both.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PermissionsAndroid } from 'react-native';
import './testing/phone';
import { StorageSimpleKey } from '#/device/StorageState';
import { bootSplash } from '#/platform/bootSplash';
import { tovakMobileModule } from '#/platform/nativeModule';
import { deviceStorage } from '#/platform/storage';
import { TestIdButtons, TestIdScreens } from '#/ui/testIds';
import { App } from './App';

// Puzzles' pages need a native web view.
jest.mock('react-native-webview', () => ({ WebView: () => null }));
// The film needs a native player.
jest.mock('#/screens/onboarding/IntroVideo', () => ({ IntroVideo: () => null }));
jest.mock('@react-native-community/netinfo', () =>
  jest.requireActual<object>('@react-native-community/netinfo/jest/netinfo-mock'),
);
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual<{ default: object }>('react-native-safe-area-context/jest/mock').default,
);

/** In the app's time, which passes faster here. */
const PATIENCE = { timeout: 30_000 };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the phone app starts, signs in through the native part and shows its tabs', async () => {
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true);
  // Stored before the render, because the app shows either the onboarding flow or the tabs, and
  // this test waits for the tabs.
  await deviceStorage.setItem(
    StorageSimpleKey.ONBOARDING_KEY,
    JSON.stringify({ isOnboardingCompleted: true }),
  );

  render(<App />);
  fireEvent.press(await screen.findByTestId(TestIdButtons.signIn, {}, PATIENCE));
  await screen.findByTestId(TestIdScreens.friends, {}, PATIENCE);
}, 30_000);

// The storage that never answers shows its error only after the 20-second deadline in
// AppDataProvider, which fits into the 30 seconds of PATIENCE.
test.each([
  [
    'fails',
    () =>
      jest.spyOn(tovakMobileModule, 'initApp').mockImplementationOnce(() => {
        throw new Error('no native part');
      }),
  ],
  [
    'waits for a storage that never answers',
    () => jest.spyOn(deviceStorage, 'getMany').mockReturnValueOnce(new Promise(() => {})),
  ],
])('a start that %s says so, in place of the splash', async (_, spoil) => {
  jest.spyOn(console, 'error').mockImplementation();
  spoil();
  // Clearing the spy drops calls counted earlier, so the expectation below is met by this start
  // alone.
  const hideSplash = jest.spyOn(bootSplash, 'hide').mockClear();
  render(<App />);
  await screen.findByText('Something went wrong', {}, PATIENCE);
  expect(hideSplash).toHaveBeenCalled();
});
