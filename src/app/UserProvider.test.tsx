/*
 * Drives sign-ins and sign-outs through UserProvider and useStartupSignIn over fake native
 * bindings. The outcome is read from a line of text and from the loggedOnLastSession flag. setUp
 * renders the tree and returns handles that fire the native events and answer the request for the
 * token. A test calls signIn before answer, since the resolver exists only once a token was asked
 * for. Time is faked, so waits of many seconds pass at once.
 */
import { act, render, screen } from '@testing-library/react-native';
import { observer } from 'mobx-react-lite';
import { Text } from 'react-native';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { useUserId } from '#/data/user/userState';
import { AppConfigState } from '#/device/AppConfigState';
import { AppDataContext } from '#/device/appData';
import { appInternetState } from '#/device/appStatus';
import { appLocalConfigState, appNativeConfigState } from '#/device/environment';
import { Environment } from '#/platform/tovakMobileModule';
import { Tolva, TolvaRoot } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import { SplashScreenProvider } from '#/ui/splash/SplashScreenProvider';
import { useStartupSignIn } from './useStartupSignIn';
import { UserProvider } from './UserProvider';

jest.mock('#/platform/storage');
jest.mock('#/platform/bootSplash', () => ({ bootSplash: { hide: () => Promise.resolve() } }));
jest.mock('#/ui/splash/SplashScreen', () => ({ SplashScreen: () => null }));

const personaInfo = {
  personaId: 'p',
  displayName: 'Juno',
  devicePlatformId: { id: 'ANDROID' },
  playerNetworkId: { id: 'ORVEL' },
};

/** Stands for the app's content, which is built anew with each user. */
const Content = observer(() => {
  const userId = useUserId().data;
  // A changed key makes React discard UserId and mount another, so what useStartupSignIn keeps
  // inside the component starts afresh with each user.
  return <UserId key={userId} userId={userId} />;
});

const UserId = observer(({ userId }: { userId?: string }) => {
  useStartupSignIn(userId);
  // Without a user this reads "user: undefined", which the tests look for after a sign-out.
  return <Text>{`user: ${userId}`}</Text>;
});

/** Does something and lets all that follows at once happen. */
const settle = (run: () => void) =>
  act(() => {
    // Returning a promise makes act asynchronous: awaiting it lets settled promises run their
    // handlers, while the fake clock stands still.
    run();
    return Promise.resolve();
  });

/**
 * By default nobody was signed in last time, and a login by the app succeeds at once.
 */
function setUp({ loggedOnLastSession = false, login = jest.fn().mockResolvedValue({}) } = {}) {
  // Each call of getTokenInfo puts its own resolver here, so answer reaches the latest request
  // only.
  let answerTokenInfo: (userId: string) => void;
  const tovakJsBindings = fakeBindings({
    Identity: {
      login,
      getTokenInfo: () =>
        new Promise((resolve) => {
          answerTokenInfo = (userId) =>
            resolve({ tokenInfo: { userId, accessToken: 't', ageGroup: '', isUnderage: false } });
        }),
      // The persona is answered at once, unlike the token, whose moment each test chooses.
      getPersonaInfo: () => Promise.resolve({ personaInfo }),
    },
    PlayerCardService: { BatchGetPlayerCards: () => new BaseStream() },
  });
  const appConfigState = new AppConfigState({ overrideNativeConfig: { loggedOnLastSession } });
  const tolva = new Tolva();
  // These states are put in by hand before the render, because AppDataProvider, which starts the
  // app up, is not part of this tree.
  tolva.addExternalSingletonState(tovakBindingsState, tovakJsBindings);
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  tolva.addExternalSingletonState(appLocalConfigState, appConfigState);
  const api = { tick: () => {} };
  render(
    <TolvaRoot tolva={tolva}>
      <AppDataContext value={{ appConfigState, api, tovakJsBindings }}>
        <SplashScreenProvider>
          <UserProvider>
            <Content />
          </UserProvider>
        </SplashScreenProvider>
      </AppDataContext>
    </TolvaRoot>,
  );
  const { Identity } = tovakJsBindings;
  return {
    tolva,
    appConfigState,
    login,
    signIn: () => settle(() => Identity.userAuthenticated.trigger({})),
    signOut: () => settle(() => Identity.userDeauthenticated.trigger({})),
    answer: (userId: string) => settle(() => answerTokenInfo(userId)),
  };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** The user's card never comes; the sign-in goes on without it. */
const outwaitPlayerCard = () => act(() => jest.advanceTimersByTimeAsync(16_000));

test('a sign-in gives a user, a sign-out takes them away at once', async () => {
  const { appConfigState, signIn, signOut, answer } = setUp();
  await signIn();
  // The flag is set by the native event alone, before the token is answered.
  expect(appConfigState.nativeConfig.loggedOnLastSession).toBe(true);
  await answer('juno');
  await outwaitPlayerCard();
  screen.getByText('user: juno');
  // No time passes between the sign-out and the check, so the user must go without waiting for a
  // timer.
  await signOut();
  screen.getByText('user: undefined');
  expect(appConfigState.nativeConfig.loggedOnLastSession).toBe(false);
});

test('a sign-out during a sign-in ends it for good', async () => {
  const { signIn, signOut, answer } = setUp();
  await signIn();
  await signOut();
  // This resolves the request made before the sign-out; its late answer must not bring the user
  // back.
  await answer('juno');
  await outwaitPlayerCard();
  screen.getByText('user: undefined');
});

test('a player who takes over signs in once', async () => {
  const { signIn, answer, login } = setUp();
  await signIn();
  await answer('juno');
  await outwaitPlayerCard();
  // A second sign-in arrives without a sign-out. The first user has to disappear while the token
  // of the next one is still awaited.
  await signIn();
  screen.getByText('user: undefined');
  await answer('marlow');
  await outwaitPlayerCard();
  screen.getByText('user: marlow');
  // When juno goes, UserId is mounted anew without a user while the flag is set, much like a start
  // after an earlier session. Even so, the app must not add a login of its own to the one the
  // native part has made.
  expect(login).not.toHaveBeenCalled();
});

test('a network lost at the start signs nobody out; the sign-in follows when it is back', async () => {
  const login = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue({});
  const { tolva, appConfigState } = setUp({ loggedOnLastSession: true, login });
  // Nothing is awaited between the render and this change, so the network is already off when the
  // rejected login gets handled.
  await settle(() => tolva.set(appInternetState, false));
  expect(appConfigState.nativeConfig.loggedOnLastSession).toBe(true);
  await settle(() => tolva.set(appInternetState, true));
  // One call is the login that failed offline, the other follows the return of the network.
  expect(login).toHaveBeenCalledTimes(2);
});

// Here the network goes and returns while the first login is still open. When that login fails, no
// further change of the network comes to set off another, so the second call has to come within
// the 3 seconds that pass afterwards.
test('nor does one that is back before the sign-in fails of it', async () => {
  // The promise's executor runs at once, when login is first called, so fail is assigned before
  // the test uses it.
  let fail: (error: Error) => void;
  const login = jest
    .fn()
    .mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
    .mockResolvedValue({});
  const { tolva, appConfigState } = setUp({ loggedOnLastSession: true, login });
  await settle(() => tolva.set(appInternetState, false));
  await settle(() => tolva.set(appInternetState, true));
  await settle(() => fail(new Error('offline')));
  expect(appConfigState.nativeConfig.loggedOnLastSession).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(3000));
  expect(login).toHaveBeenCalledTimes(2);
});

test('one without an answer leads to the sign-in screen, and still counts when it succeeds late', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const login = jest.fn().mockReturnValue(new Promise(() => {}));
  const { appConfigState, signIn, answer } = setUp({ loggedOnLastSession: true, login });
  // The two steps fence in the time limit: after 29 seconds the login still counts as running,
  // after 31 it has been given up and the flag is cleared.
  await act(() => jest.advanceTimersByTimeAsync(29_000));
  expect(appConfigState.nativeConfig.loggedOnLastSession).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(appConfigState.nativeConfig.loggedOnLastSession).toBe(false);
  // The native event comes after the app has given up, and must still lead to a user.
  await signIn();
  await answer('juno');
  await outwaitPlayerCard();
  screen.getByText('user: juno');
});

test('nobody whom the native part has signed in is signed out because its call has no answer', async () => {
  const login = jest.fn().mockReturnValue(new Promise(() => {}));
  const { signIn, answer } = setUp({ loggedOnLastSession: true, login });
  await signIn();
  await answer('juno');
  await outwaitPlayerCard();
  // Two waits of 16 seconds make 32, which is past the limit of 29 to 31 seconds found in the test
  // above. The startup login is still unanswered by then, yet juno must stay.
  await outwaitPlayerCard();
  screen.getByText('user: juno');
});
