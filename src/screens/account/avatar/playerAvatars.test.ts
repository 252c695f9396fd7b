/*
 * Runs the avatar service against a fake bridge and a fetch whose answers the tests give by hand.
 * That way a test decides when a request ends and can look at the state in between. The dialogs
 * are replaced by a list of their titles, which is how the tests learn what the user was told.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { userFragmentStoreState } from '#/data/user/userState';
import { appNativeConfigState, Environment } from '#/device/environment';
import { signInState, Tolva } from '#/state';
import { playerAvatarsState } from './playerAvatars';

/** Titles of the dialogs that were shown. */
const mockTold: string[] = [];
// Jest lifts this call above the imports and lets its factory use outside variables only if their
// names begin with mock. The list is touched when a dialog is shown, by which time it exists.
jest.mock('#/ui/modals/showConfirmModal', () => ({
  showConfirmModal: (_tolva: unknown, { title }: { title: string }) => mockTold.push(title),
}));

beforeEach(() => {
  jest.useFakeTimers();
  // Emptied in place, since the mocked function keeps pushing to this same array.
  mockTold.length = 0;
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Builds a signed-in user. The stored token is outdated while the bridge returns another, so a
 * test that sees the bridge's token in the headers proves that it is asked for anew.
 */
function setUp({ accessToken = 'token' } = {}) {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Identity: {
        getTokenInfo: () => Promise.resolve({ tokenInfo: { userId: 'juno', accessToken } as never }),
      },
    }),
  );
  tolva
    .get(userFragmentStoreState)
    .get()
    .update({
      loading: false,
      data: { tokenInfo: { userId: 'juno', accessToken: 'outdated' }, personas: [] } as never,
    });
  // One function for each fetch, in the order of the calls. A request stays pending until its
  // function is called with a status; 200 alone counts as ok.
  const answers: ((status: number) => void)[] = [];
  const post = jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(
      () =>
        new Promise((resolve) =>
          answers.push((status) =>
            resolve({ ok: status === 200, status, text: () => Promise.resolve('no JSON') } as Response),
          ),
        ),
    );
  return { tolva, avatars: tolva.get(playerAvatarsState), answers, post };
}

const SUCCESS = 'Success!';
const FAILURE = "That didn't work";

test('changes reach the service one after the other, and each outcome is told', async () => {
  const { avatars, answers, post } = setUp();
  void avatars.upload('a+b/c=');
  const last = avatars.chooseSystemAvatar('comet');
  // Moves no time on but lets waiting promises run. Two changes have been asked for by now, yet
  // one request is out.
  await jest.advanceTimersByTimeAsync(0);
  expect(post).toHaveBeenCalledTimes(1);
  expect(post.mock.calls[0]?.[1]).toMatchObject({
    headers: { Authorization: 'Bearer token' },
    body: '{"images":["a%2Bb%2Fc%3D"]}',
  });
  // A refused first change must not block the second, which is sent after it and succeeds.
  answers[0]?.(400);
  await jest.advanceTimersByTimeAsync(0);
  answers[1]?.(200);
  await last;
  expect(mockTold).toEqual([FAILURE, SUCCESS]);
});

test('an id from the gallery leads nowhere else', async () => {
  const { avatars, post } = setUp();
  void avatars.chooseSystemAvatar('../../marlow?x');
  await jest.advanceTimersByTimeAsync(0);
  // The slashes and the question mark are escaped, so the whole id stays a single part of the
  // path.
  expect(post.mock.calls[0]?.[0]).toMatch(/\/users\/juno\/systemavatars\/\.\.%2F\.\.%2Fmarlow%3Fx$/);
});

test('an upload without an answer fails after 30 seconds', async () => {
  const { avatars } = setUp();
  void avatars.upload('abc');
  // PlayerAvatars has no timer of its own; the limit comes from what its request awaits. Checking
  // just before and just after 30 seconds pins it down.
  await jest.advanceTimersByTimeAsync(29_900);
  expect(mockTold).toEqual([]);
  await jest.advanceTimersByTimeAsync(200);
  expect(mockTold).toEqual([FAILURE]);
});

// The request fails before it reaches fetch, and the user hears of it as of any other failed
// change.
test('without a token nothing is sent', async () => {
  const { avatars, post } = setUp({ accessToken: '' });
  await avatars.upload('abc');
  expect(post).not.toHaveBeenCalled();
  expect(mockTold).toEqual([FAILURE]);
});

// The texts are the answers in the order of the requests: first the galleries, then the pictures
// of the first one. A picture without its fields makes the schema refuse the whole answer, so the
// fetch rejects and the test reads that as undefined.
test.each([
  ['without galleries', ['{}'], []],
  ['without pictures', ['{"galleries":[{"galleryId":"g"}]}', '{}'], []],
  [
    'with a picture that has no address',
    ['{"galleries":[{"galleryId":"g"}]}', '{"avatars":[{}]}'],
    undefined,
  ],
])('an answer %s never breaks the gallery', async (_case, texts, expected) => {
  const { avatars, post } = setUp();
  post.mockImplementation(() => Promise.resolve(new Response(texts.shift())));
  expect(await avatars.fetchSystemAvatars().catch(() => undefined)).toEqual(expected);
});

test('the next user hears nothing of it', async () => {
  const { tolva, avatars, answers } = setUp();
  const upload = avatars.upload('abc');
  await jest.advanceTimersByTimeAsync(0);
  // The sign-in ends while the request is still out. The success that follows must not open a
  // dialog for whoever comes next.
  tolva.get(signInState).end();
  answers[0]?.(200);
  await upload;
  expect(mockTold).toEqual([]);
});
