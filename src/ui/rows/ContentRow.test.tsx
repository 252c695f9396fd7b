/*
 * Checks that two quick presses on one row reach its handler once.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ContentRow } from './ContentRow';

test('a double tap on a row acts once: a switch stays switched, and the phone shares one text', () => {
  const onPress = jest.fn();
  render(<ContentRow title="Share" onPress={onPress} />);
  // The press lies inside the row's rectangle: 200 of 400 across and 30 of 60 down.
  const finger = {
    currentTarget: { getBoundingClientRect: () => ({ left: 0, top: 0, right: 400, bottom: 60 }) },
    nativeEvent: { touches: [], pageX: 200, pageY: 30 },
  };
  fireEvent.press(screen.getByText('Share'), finger);
  fireEvent.press(screen.getByText('Share'), finger);
  expect(onPress).toHaveBeenCalledTimes(1);
});
