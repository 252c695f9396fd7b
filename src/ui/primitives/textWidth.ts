const FIRST_FULL_WIDTH_LETTER = '\u2e80';

function estimateLetterWidth(letter: string): number {
  if (letter >= FIRST_FULL_WIDTH_LETTER) return 1;
  if (/[ijlI\s.,:;!'’]/.test(letter)) return 0.25;
  if (/[frt-]/.test(letter)) return 0.38;
  if (/[mwMW]/.test(letter)) return 0.85;
  if (letter !== letter.toLowerCase()) return 0.7;
  return /[а-я]/.test(letter) ? 0.61 : 0.56;
}

/** About how wide a text is drawn, in units of its font size. */
export function estimateTextWidth(text: string): number {
  let width = 0;
  for (const letter of text) width += estimateLetterWidth(letter);
  return width;
}

/** What no line breaks; full-width letters part anywhere. */
const splitWords = (text: string): string[] => text.split(/(?<=[\s-])|(?=[\u2e80-\uffff])/);

/** The same of its longest word. */
export const estimateWordWidth = (text: string): number =>
  Math.max(...splitWords(text).map((word) => estimateTextWidth(word.trim())));

/** The same of its longer line when it is written in two. */
export function estimateWidthInTwoLines(text: string): number {
  const parts = splitWords(text);
  const widthOf = (line: string[]) => estimateTextWidth(line.join('').trim());
  return Math.min(
    ...parts.map((_, end) => Math.max(widthOf(parts.slice(0, end)), widthOf(parts.slice(end)))),
  );
}
