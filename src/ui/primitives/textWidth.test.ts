import { estimateTextWidth, estimateWordWidth } from './textWidth';

test.each([
  ['Notificaciones', 7, 7],
  ['Bandeja de entrada', 9, 3.5],
  ['Orvelフレンド', 6.5, 2.5],
])('%s', (text, width, longestWord) => {
  expect([estimateTextWidth(text), estimateWordWidth(text)]).toEqual([width, longestWord]);
});
