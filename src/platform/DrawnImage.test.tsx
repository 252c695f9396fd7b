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
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(onError).toHaveBeenCalledTimes(errors);
  // Only a new element asks for it again.
  expect(screen.UNSAFE_getByType(Image).instance === drawn).toBe(!canLoad);
});
