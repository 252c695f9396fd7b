/*
 * Takes `useLoadRetry` through a failure, the pause after it and a change of picture, on fake
 * timers.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Tolva, TolvaRoot } from '#/state';
import { useLoadRetry } from './useLoadRetry';

// A changed key is what makes React mount the picture anew, so the test compares keys as well as
// the failure flag.
test('a picture that failed is drawn anew after a pause; another one at once', () => {
  jest.useFakeTimers();
  const tolva = new Tolva();
  const wrapper = ({ children }: { children: ReactNode }) => <TolvaRoot tolva={tolva}>{children}</TolvaRoot>;
  const { result, rerender } = renderHook((uri: string) => useLoadRetry(uri), {
    wrapper,
    initialProps: 'first.png',
  });
  const { key } = result.current;
  act(() => result.current.onError());
  expect(result.current).toMatchObject({ key, hasFailed: true });
  act(() => jest.advanceTimersByTime(3000));
  expect(result.current.hasFailed).toBe(false);
  expect(result.current.key).not.toBe(key);

  act(() => result.current.onError());
  // No time is advanced here: the failure is stored with the picture it belongs to, so it stops
  // counting as soon as another one is asked for.
  rerender('second.png');
  expect(result.current.hasFailed).toBe(false);
  jest.useRealTimers();
});
