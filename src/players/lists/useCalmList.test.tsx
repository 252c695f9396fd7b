/*
 * Tests when useCalmList lets new data through: at once while the list rests, but only after a
 * pause once it has been scrolled or touched. Fake timers make the length of that pause exact.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useCalmList } from './useCalmList';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('what changes during a scroll shows once the list rests', () => {
  const { result, rerender } = renderHook(({ latest }: { latest: string[] }) => useCalmList(latest), {
    initialProps: { latest: ['Ada'] },
  });
  rerender({ latest: ['Ada', 'Bo'] });
  expect(result.current.list).toEqual(['Ada', 'Bo']);

  act(() => {
    result.current.listeners.onScroll();
  });
  act(() => jest.advanceTimersByTime(200));
  act(() => {
    result.current.listeners.onScroll();
  });
  // The second scroll starts the wait anew: 400 ms after the first one the old list still shows,
  // and the change comes 250 ms after the second.
  rerender({ latest: ['Bo'] });
  act(() => jest.advanceTimersByTime(200));
  expect(result.current.list).toEqual(['Ada', 'Bo']);

  act(() => jest.advanceTimersByTime(50));
  expect(result.current.list).toEqual(['Bo']);
});

test('nothing moves under a finger that is down, however long', () => {
  const { result, rerender } = renderHook(({ latest }: { latest: string[] }) => useCalmList(latest), {
    initialProps: { latest: ['Ada'] },
  });
  act(() => result.current.listeners.onTouchStart());
  act(() => result.current.listeners.onScroll());
  rerender({ latest: ['Bo'] });
  // Far longer than the pause, so only the finger can be holding the change back.
  act(() => jest.advanceTimersByTime(2000));
  expect(result.current.list).toEqual(['Ada']);
  act(() => result.current.listeners.onTouchEnd());
  act(() => jest.advanceTimersByTime(250));
  expect(result.current.list).toEqual(['Bo']);
});
