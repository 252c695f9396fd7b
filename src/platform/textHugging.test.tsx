/*
 * Feeds made-up line widths to a text that uses the hook, and reads back the maximum width it is
 * given.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, Text, type TextProps } from 'react-native';
import { useTextHugging } from './textHugging';

function Bubble({ text }: { text: string }) {
  const { key, ...hugging } = useTextHugging(text);
  return (
    <Text key={key} {...hugging}>
      {text}
    </Text>
  );
}

const layOut = (text: string, ...widths: number[]) =>
  fireEvent(screen.getByText(text), 'textLayout', {
    nativeEvent: { lines: widths.map((width) => ({ width })) },
  });

const widthOf = (text: string) =>
  StyleSheet.flatten((screen.getByText(text).props as TextProps).style)?.maxWidth;

test('a text is as wide as its longest line once it wraps, until it changes', () => {
  const { rerender } = render(<Bubble text="Short" />);
  layOut('Short', 40);
  // A single line sets no width.
  expect(widthOf('Short')).toBeUndefined();

  rerender(<Bubble text="Long enough" />);
  layOut('Long enough', 150.3, 180.2);
  // The longest line, 180.2, rounds up to 181, and one pixel is added.
  expect(widthOf('Long enough')).toBe(182);
  // A hugged text has no layout handler, so this second report changes nothing.
  layOut('Long enough', 150.3, 100);
  expect(widthOf('Long enough')).toBe(182);

  // The new text changes the key, which the stored width no longer matches.
  rerender(<Bubble text="Longer than before" />);
  expect(widthOf('Longer than before')).toBeUndefined();
});
