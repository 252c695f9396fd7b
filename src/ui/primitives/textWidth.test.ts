/*
 * Checks that the two-line estimate equals the width of the longer line in each text's best split.
 */
import { estimateTextWidth, estimateWidthInTwoLines } from './textWidth';

test.each([
  ['Notificaciones', 'Notificaciones'],
  ['Bandeja de entrada', 'de entrada'],
  ['Orvel-Freund:innen finden', 'Orvel-Freund:innen'],
  ['Orvelフレンド', 'Orvelフ'],
])('%s needs the width of "%s"', (text, longerLine) => {
  expect(estimateWidthInTwoLines(text)).toBe(estimateTextWidth(longerLine));
});
