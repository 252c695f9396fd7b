import { __skip } from '#/i18n/translate';

/** The kinds of puzzles, as the service and its streaks name them. */
export enum PuzzleType {
  ColorMixJam = 'color-mix-jam',
  LineConnect = 'line-connect',
  HexWords = 'hex-words',
  LetterRain = 'letter-rain',
  POCColorMixJam = 'poc-colormerge',
  POCPowerGrid = 'poc-powergrid',
  POCLetterRain = 'poc-letterrain',
  POCColorZip = 'poc-colorzip',
}

/** Marks the types whose game is a page of the outside provider, who names them without it. */
export const PROVIDER_PREFIX = 'poc-';

const names: Readonly<Record<PuzzleType, string>> = {
  [PuzzleType.ColorMixJam]: __skip('Raruv Eze Zoz'),
  [PuzzleType.LineConnect]: __skip('Line Connect'),
  [PuzzleType.HexWords]: __skip('Hex Words'),
  [PuzzleType.LetterRain]: __skip('Letter Rain'),
  [PuzzleType.POCColorMixJam]: __skip('Raruv Eze Zoz'),
  [PuzzleType.POCPowerGrid]: __skip('Power Grid'),
  [PuzzleType.POCLetterRain]: __skip('Letter Rain'),
  [PuzzleType.POCColorZip]: __skip('Color Zip'),
};

export const getPuzzleInfo = (type: PuzzleType): { name: string } => ({ name: names[type] });
