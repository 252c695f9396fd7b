import { __skip } from '#/i18n/translate';
import { formatPlayTime } from '../state/formatPlayTime';
import type { BiteFeedEvent } from './BiteFeedEvent';

interface Reader {
  isScorer: boolean;
  /** Milliseconds in which the reader solved the same puzzle, if they did. */
  playTime?: number;
}

/** One result, told to somebody who may have played the same puzzle. An equal time beats theirs. */
export function getFeedSentence(
  { puzzleName, puzzleScore }: BiteFeedEvent,
  scorerName: string,
  timeAgo: string,
  { isScorer, playTime }: Reader,
): string {
  const score = `${formatPlayTime(puzzleScore)}s`;
  if (isScorer) return __skip(`You finished ${puzzleName} in ${score} ${timeAgo}.`);
  if (playTime === undefined) return __skip(`${scorerName} finished ${puzzleName} in ${score} ${timeAgo}`);
  if (playTime < puzzleScore) {
    const ownScore = `${formatPlayTime(playTime)}s`;
    return __skip(`${scorerName} played ${puzzleName} ${timeAgo} but could not beat your time ${ownScore}`);
  }
  return __skip(`${scorerName} beat your time in ${puzzleName} ${timeAgo} with score ${score}`);
}
