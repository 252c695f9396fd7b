/*
 * Calls the facade over a `fetch` that always rejects, with a bridge that hands out a list of
 * tokens. Since no call succeeds, the error's message tells how far it got: `offline` means that
 * it reached the network. The recorded arguments then show the address and the token of each
 * request.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { appNativeConfigState, Environment } from '#/device/environment';
import { GetTokenInfoResponse } from '#/proto/native/identity/identity';
import { Tolva } from '#/state';
import { createTovakGrpcApi } from './tovakGrpcApiState';

const mockFetch = jest.fn<Promise<Response>, [string, RequestInit]>(() =>
  Promise.reject(new Error('offline')),
);

beforeAll(() => {
  globalThis.fetch = mockFetch as typeof fetch;
  // The metric client keeps a timer for its next upload.
  jest.useFakeTimers();
});

test('each call carries the token the bridge holds at that moment, and none is sent without one', async () => {
  // Each lookup takes one entry off the list, so a token kept from an earlier call would show as a
  // repeated header.
  const tokens = ['first', 'second', ''];
  const bindings = fakeBindings({
    Identity: {
      getTokenInfo: () =>
        Promise.resolve(GetTokenInfoResponse.fromPartial({ tokenInfo: { accessToken: tokens.shift() } })),
    },
  });
  const tolva = new Tolva();
  // Has to precede the creation, which calls `isProductionBuild` on this store at once.
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Test });
  const { Follow, FriendRecommendations } = createTovakGrpcApi(bindings, tolva);

  await expect(Follow.CountFollowers({})).rejects.toThrow('offline');
  await expect(FriendRecommendations.DismissFriendRecommendation({})).rejects.toThrow('offline');
  await expect(Follow.CountFollowers({})).rejects.toThrow('No access token available');
  // Two requests for three calls: the last one failed before it reached `fetch`.
  expect(mockFetch.mock.calls).toEqual([
    [
      expect.stringMatching('/pelk.social.follow.v1.FollowService/CountFollowers$'),
      expect.objectContaining({
        headers: expect.objectContaining({ Authorization: 'Bearer first' }) as unknown,
      }),
    ],
    [
      expect.stringMatching(
        '/pelk.friendrecommendations.v1.FriendRecommendations/DismissFriendRecommendation$',
      ),
      expect.objectContaining({
        headers: expect.objectContaining({ Authorization: 'Bearer second' }) as unknown,
      }),
    ],
  ]);
});
