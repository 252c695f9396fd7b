/*
 * Runs the hook against a real BaseConversation whose manager only has a mocked fetch, and counts
 * the fetches. Fake timers drive the retries, so each count shows whether an attempt was made by
 * then.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { appInternetState } from '#/device/appStatus';
import { BaseConversation } from '#/rtm/conversations/BaseConversation';
import type { BaseConversationManager } from '#/rtm/conversations/BaseConversationManager';
import { Tolva, TolvaRoot } from '#/state';
import { useConversation } from './useConversation';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async variant also lets promises settle between timers, so pass(0) is enough for a load that
 * waits for no timer.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('a history that fails is asked for again, at once when the network returns, until it is there or the chat closed', async () => {
  const tolva = new Tolva();
  const fetch = jest.fn(() => Promise.reject<[]>(new Error('AWAY')));
  const manager: Partial<BaseConversationManager<BaseConversation>> = { getLatestMessages: fetch };
  const open = () => {
    const conversation = new BaseConversation(
      manager as BaseConversationManager<BaseConversation>,
      'channel',
    );
    const fragment = { data: manager, loading: false, uninitialized: false };
    return renderHook(() => useConversation({ fragment, conversation }), {
      wrapper: ({ children }: PropsWithChildren) => <TolvaRoot tolva={tolva}>{children}</TolvaRoot>,
    });
  };
  const { unmount } = open();
  await pass(0);
  expect(fetch).toHaveBeenCalledTimes(1);
  await pass(3000);
  expect(fetch).toHaveBeenCalledTimes(2);
  // Going offline and back must cause the third attempt with no time passing, ahead of the retry
  // timer.
  tolva.set(appInternetState, false);
  tolva.set(appInternetState, true);
  await pass(0);
  expect(fetch).toHaveBeenCalledTimes(3);
  // Unmounting makes the hook's isShown false, which ends the retrying: ten more seconds add no
  // fetch.
  unmount();
  await pass(10_000);
  expect(fetch).toHaveBeenCalledTimes(3);

  // A fresh conversation object loads anew. An empty answer counts as loaded, so the total goes
  // from 3 to 4 and stays there.
  fetch.mockResolvedValue([]);
  open();
  await pass(10_000);
  expect(fetch).toHaveBeenCalledTimes(4);
});
