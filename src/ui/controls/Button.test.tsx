/*
 * Pins down when a button reacts to a press and when it stays silent, with the haptic call mocked
 * so that its order and its absence can be checked.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';
import { Button } from './Button';

// Replaces the trigger alone: the feedback types stay real, so a test can compare with their
// actual values.
jest.mock('#/platform/haptics', () => ({
  ...jest.requireActual<object>('#/platform/haptics'),
  triggerHaptic: jest.fn(),
}));
const haptic = jest.mocked(triggerHaptic);
beforeEach(() => haptic.mockClear());

test('a press is felt, then handled', () => {
  const order: string[] = [];
  // Haptic and handler write to one list, which proves their order and not just that both ran.
  haptic.mockImplementation((type) => order.push(type));
  render(
    <Button
      label="Add"
      hapticFeedback={HapticFeedbackType.ImpactLight}
      onPress={() => order.push('handled')}
    />,
  );
  fireEvent.press(screen.getByRole('button', { name: 'Add' }));
  expect(order).toEqual(['impactLight', 'handled']);
});

test('a button without a handler is not felt', () => {
  render(<Button label="Add" hapticFeedback={HapticFeedbackType.ImpactLight} />);
  fireEvent.press(screen.getByText('Add'));
  expect(haptic).not.toHaveBeenCalled();
});

test("an iPhone's screen reader presses the button itself, not what lies over its middle", () => {
  const onPress = jest.fn();
  render(<Button label="Add" onPress={onPress} />);
  fireEvent(screen.getByRole('button'), 'accessibilityTap', { nativeEvent: {} });
  expect(onPress).toHaveBeenCalledTimes(1);
});

// Loading must block presses as isDisabled does, by touch and by the screen reader's tap alike.
test.each([{ isDisabled: true }, { isLoading: true }])('%j takes no presses and keeps its label', (state) => {
  const onPress = jest.fn();
  render(<Button label="Add" onPress={onPress} {...state} />);
  fireEvent.press(screen.getByText('Add'));
  fireEvent(screen.getByRole('button'), 'accessibilityTap', { nativeEvent: {} });
  expect(onPress).not.toHaveBeenCalled();
});
