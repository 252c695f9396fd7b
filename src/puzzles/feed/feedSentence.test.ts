/*
 * Checks the sentence for four cases: the reader's own result, another player's result when the
 * reader has no time, a slower player, and an equal time, which counts as beating the reader.
 */
import { getFeedSentence } from './feedSentence';

const event = { id: 'e', puzzleId: 'p', tovakPlayerId: 'x', puzzleName: 'Grid', finishedAt: 0 };

test.each([
  [65_430, { isScorer: true }, 'You finished Grid in 1:05.4s a day ago.'],
  [5430, { isScorer: false }, 'Ada finished Grid in 5.4s a day ago'],
  [
    70_100,
    { isScorer: false, playTime: 65_430 },
    'Ada played Grid a day ago but could not beat your time 1:05.4s',
  ],
  [65_430, { isScorer: false, playTime: 65_430 }, 'Ada beat your time in Grid a day ago with score 1:05.4s'],
])('%i ms for %j', (puzzleScore, reader, sentence) =>
  expect(getFeedSentence({ ...event, puzzleScore }, 'Ada', 'a day ago', reader)).toBe(sentence),
);
