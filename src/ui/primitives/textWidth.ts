const FIRST_FULL_WIDTH_LETTER = '\u2e80';

/** About how wide a text is drawn, in units of its font size. */
export function estimateTextWidth(text: string): number {
  let width = 0;
  for (const letter of text) width += letter < FIRST_FULL_WIDTH_LETTER ? 0.5 : 1;
  return width;
}

/** The same of the longest part that no line breaks; full-width letters part anywhere. */
export function estimateWordWidth(text: string): number {
  return Math.max(...text.split(/[\s-]|(?=[\u2e80-\uffff])/).map(estimateTextWidth));
}
