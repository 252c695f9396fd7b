/*
 * Checks the field from the outside: when the counter appears, whose text wins, what a submit
 * hands over and how the box grows with its content.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { setTranslations } from '#/i18n/translate';
import enUs from '#/i18n/tables/en-us.json';
import { InputField } from './InputField';

// A scale of 1 keeps the expected heights independent of the device.
jest.mock('#/platform/fontScale', () => ({ getFontScale: () => 1, scaleText: (points: number) => points }));

beforeAll(() => setTranslations(enUs, false));
// A submit waits for a timer, which the tests release themselves.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const type = (text: string) => fireEvent.changeText(screen.getByPlaceholderText('Message'), text);

// The boundary cases: 101 characters left hide the counter, 100 show it, and 0 add the warning.
test.each([
  [899, [], ['899/1000', 'Character limit reached']],
  [900, ['900/1000'], ['Character limit reached']],
  [1000, ['1000/1000', 'Character limit reached'], []],
])('with %i of 1000 characters the counter shows %j', (length, shown, hidden) => {
  render(<InputField placeholder="Message" maxLength={1000} defaultValue={'x'.repeat(length)} />);
  shown.forEach((text) => expect(screen.getByText(text)).toBeTruthy());
  hidden.forEach((text) => expect(screen.queryByText(text)).toBeNull());
});

test('a field keeps what is typed while its caller ignores it, and follows a new value', () => {
  const { rerender } = render(<InputField placeholder="Message" value="one" />);
  type('one two');
  expect(screen.getByDisplayValue('one two')).toBeTruthy();
  rerender(<InputField placeholder="Message" value="three" />);
  expect(screen.getByDisplayValue('three')).toBeTruthy();
});

test('a submit hands over the latest text, then clears the field', () => {
  const onSubmit = jest.fn();
  const onChangeText = jest.fn();
  render(
    <InputField
      autoGrow
      clearOnSubmit
      placeholder="Message"
      onSubmit={onSubmit}
      onChangeText={onChangeText}
      customIconArea={({ onSubmitAction }) => <Text onPress={onSubmitAction}>Send</Text>}
    />,
  );
  type('hello');
  fireEvent.press(screen.getByText('Send'));
  // Typed after the press but before the timer fires, so this text must be the one that is sent.
  type('hello there');
  act(() => jest.runAllTimers());
  expect(onSubmit).toHaveBeenCalledWith('hello there');
  expect(onChangeText).toHaveBeenLastCalledWith('');
  expect(screen.getByDisplayValue('')).toBeTruthy();
});

// The box adds 12 to the text and stays between 48 and 144: 22 gives 34, raised to 48, and 200
// gives 212, cut to 144. With lines of 22, a height of 43 still counts as one line and 44 as two.
test.each([
  [22, 48, false],
  [43, 55, false],
  [44, 56, true],
  [200, 144, true],
])('text %i high gives a box of %i', (contentHeight, boxHeight, isSeveralLines) => {
  render(
    <InputField
      autoGrow
      placeholder="Message"
      customIconArea={({ isMultiline }) => <Text>{isMultiline ? 'several lines' : 'one line'}</Text>}
    />,
  );
  fireEvent(screen.getByPlaceholderText('Message'), 'contentSizeChange', {
    nativeEvent: { contentSize: { height: contentHeight } },
  });
  // Without a maxLength there is no counter, so the box is the single root of the output.
  expect(screen.toJSON()).toMatchObject({ props: { style: [{ height: boxHeight }, undefined] } });
  expect(screen.getByText(isSeveralLines ? 'several lines' : 'one line')).toBeTruthy();
});
