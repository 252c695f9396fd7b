import { useState } from 'react';
import { type TextProps, useWindowDimensions } from 'react-native';

type Hugging = Pick<TextProps, 'onTextLayout' | 'textBreakStrategy' | 'style'>;

/** What makes a text no wider than its longest line. Its element needs the key as well. */
export function useTextHugging(text: string): Hugging & { key?: string } {
  const { width: room, fontScale } = useWindowDimensions();
  // A text that is laid out anew starts as a new element: a phone doesn't tell again of lines that stayed the same.
  const key = `${room} ${fontScale} ${text}`;
  const [hug, setHug] = useState<{ key: string; width: number }>();
  const isHugged = hug?.key === key;
  return {
    key,
    // Each line takes what fits, so that the longest line's width breaks them all where the whole room did.
    textBreakStrategy: 'simple',
    // Only the first lines count: those of the narrower text could make it narrower still.
    onTextLayout: isHugged
      ? undefined
      : ({ nativeEvent: { lines } }) => {
          if (lines.length < 2) return;
          // A phone lays text out in whole pixels, which may take up to one from it.
          setHug({ key, width: Math.ceil(Math.max(...lines.map(({ width }) => width))) + 1 });
        },
    style: isHugged && { maxWidth: hug.width },
  };
}
