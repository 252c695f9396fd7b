/*
 * Checks when a drawn picture is reported as failed and when it is drawn anew. The platform's
 * cache query and prefetch are mocked, and fake timers carry each test past the component's wait
 * of 1000 ms.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image as PlatformImage } from 'react-native';
import { Image, Svg } from 'react-native-svg';
import { DrawnImage } from './DrawnImage';

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const picture = { uri: 'https://example.com/juno.png' };

// Columns after the name: what the cache query answers, whether the load event fires, whether
// prefetch succeeds, and the expected number of onError calls.
test.each([
  ['has failed', {}, false, false, 1],
  ['has loaded', {}, true, false, 0],
  ['is drawn from memory', { [picture.uri]: 'memory' as const }, false, false, 0],
  ['can be had by now', {}, false, true, 0],
])('a picture that %s', async (_, caches, hasLoaded, canLoad, errors) => {
  jest.spyOn(PlatformImage, 'queryCache').mockResolvedValue(caches);
  jest
    .spyOn(PlatformImage, 'prefetch')
    .mockImplementation(() => (canLoad ? Promise.resolve(true) : Promise.reject(new Error('503'))));
  const onError = jest.fn();
  render(
    <Svg>
      <DrawnImage href={picture} onError={onError} />
    </Svg>,
  );
  const drawn: unknown = screen.UNSAFE_getByType(Image).instance;
  if (hasLoaded) fireEvent(screen.UNSAFE_getByType(Image), 'load');
  // The async form also lets promises settle between timers, so the cache query and the prefetch
  // that follow the wait are done before the checks.
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(onError).toHaveBeenCalledTimes(errors);
  // Only a new element asks for it again.
  expect(screen.UNSAFE_getByType(Image).instance === drawn).toBe(!canLoad);
});

test('a new picture is looked after like the one before, which had loaded', async () => {
  jest.spyOn(PlatformImage, 'queryCache').mockResolvedValue({});
  jest.spyOn(PlatformImage, 'prefetch').mockRejectedValue(new Error('503'));
  const onError = jest.fn();
  const draw = (uri: string) => (
    <Svg>
      <DrawnImage href={{ uri }} onError={onError} />
    </Svg>
  );
  render(draw(picture.uri));
  fireEvent(screen.UNSAFE_getByType(Image), 'load');
  // The first address is remembered as loaded but doesn't match the second, so the wait ends in a
  // failed prefetch and one error.
  screen.rerender(draw('https://example.com/juno-2.png'));
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(onError).toHaveBeenCalledTimes(1);
});
