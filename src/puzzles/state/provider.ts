import { setting } from '#/base/settings';
import { fetchText } from '#/net/fetchText';
import { developmentServerUrl } from '#/platform/developmentServer';
import { t } from '#/schema/t';
import { PROVIDER_PREFIX } from './puzzleTypes';

/** Scheme and host of the outside provider of puzzles. */
export const BITE_PROVIDER_BASE_URL = setting('biteProviderBaseUrl', developmentServerUrl);

const getExternalPuzzlesParser = t.object({
  puzzles: t.array(t.object({ puzzleId: t.string, puzzleType: t.string, date: t.string })),
});

/** Today in UTC, as "2030-05-31": puzzles change everywhere at the same moment. */
export const getPuzzleDate = (): string => new Date().toISOString().slice(0, 10);

/** What the provider offers today, with its types as the puzzle service names them. */
export async function fetchProviderPuzzles() {
  const url = `${BITE_PROVIDER_BASE_URL}/api/daily-puzzles?date=${getPuzzleDate()}`;
  const { text } = await fetchText(url);
  const { puzzles } = getExternalPuzzlesParser.parseString(text);
  return puzzles.map(({ puzzleId, puzzleType, date }) => ({
    puzzleId,
    puzzleType: PROVIDER_PREFIX + puzzleType,
    date,
  }));
}
