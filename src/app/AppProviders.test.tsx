/*
 * Checks that the app's state is still followed when a sign-in replaces the content between going
 * to the background and coming back. The lifecycle module is replaced by a set of listeners, which
 * the test calls itself. It goes to the background, puts a user into the store and returns,
 * reading appStateStatus after each move.
 */
import { act, render } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { UserRecord } from '#/data/user/UserRecord';
import { userFragmentStoreState } from '#/data/user/userState';
import { type AppData, AppDataContext } from '#/device/appData';
import { appStateStatus } from '#/device/appStatus';
import { appNativeConfigState, Environment } from '#/device/environment';
import { Tolva, TolvaRoot } from '#/state';
import { AppProviders } from './AppProviders';

/**
 * Jest lifts jest.mock above this line and lets its factory refer to outer variables only if their
 * names begin with "mock".
 */
const mockListeners = new Set<(state: string) => void>();
jest.mock('#/platform/appLifecycle', () => ({
  onAppStateChange: (listener: (state: string) => void) => {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
}));
// Subscribing gives back an unsubscribe that does nothing, and no change of the network is ever
// reported.
jest.mock('#/platform/reachability', () => ({ onReachabilityChange: () => () => {} }));
// It shows the screens only when it has begun its work.
jest.mock('./later', () => ({ later: () => () => null }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('who returns from the sign-in page while their screens are made ready counts as back', () => {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  render(
    <TolvaRoot tolva={tolva}>
      <AppDataContext value={{} as AppData}>
        <AppProviders>
          <Text>Sign in</Text>
        </AppProviders>
      </AppDataContext>
    </TolvaRoot>,
  );
  const goTo = (state: string) => act(() => mockListeners.forEach((listener) => listener(state)));
  goTo('background');
  expect(tolva.getUntracked(appStateStatus)).toBe('background');
  const data = { tokenInfo: { userId: 'juno' } } as UserRecord;
  // A user id makes AppProviders switch from its bare children to SignedIn, which is mocked to
  // draw nothing. The listeners must survive that switch for the next step to be heard.
  act(() => tolva.get(userFragmentStoreState).get().update({ data }));
  goTo('active');
  expect(tolva.getUntracked(appStateStatus)).toBe('active');
});
