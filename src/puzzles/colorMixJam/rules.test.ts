/*
 * Checks the rules of the game on small boards drawn as text. A drawing goes through level to
 * become a real level, and play then swipes over it letter by letter, feeding each new state into
 * the next move. What comes back is a short trail of positions plus the last state, so one table
 * row can describe a whole game.
 */
import { TEST_LEVEL } from './level';
import {
  type Cell,
  CellType,
  type ColorMixJamBoardState,
  type ColorMixJamLevel,
  type Direction,
  GameColor,
  initBoardState,
  resolveMove,
} from './rules';

const { Cyan, Green, Red } = GameColor;

/**
 * P stands for an empty cell, as the piece is kept in the state and not in the grid. A letter that
 * isn't listed here is read as empty too.
 */
const cells: Readonly<Record<string, Cell>> = {
  '.': { type: CellType.Empty },
  P: { type: CellType.Empty },
  '#': { type: CellType.Obstacle },
  c: { type: CellType.Tile, color: Cyan },
  g: { type: CellType.Tile, color: Green },
  r: { type: CellType.Tile, color: Red },
  '?': { type: CellType.Tile },
};

/** Rows of letters; P is where the piece starts. */
function level(rows: string[], colorSequence: GameColor[], wrapEdges: boolean): ColorMixJamLevel {
  // A drawing needs a P: without one the row is -1, which is off the board.
  const row = rows.findIndex((text) => text.includes('P'));
  return {
    id: 'drawn',
    size: { rows: rows.length, cols: rows[0]?.length ?? 0 },
    wrapEdges,
    colorSequence,
    playerStart: { row, col: rows[row]?.indexOf('P') ?? 0 },
    grid: rows.map((text) => [...text].map((letter) => cells[letter] ?? { type: CellType.Empty })),
  };
}

const directions: Readonly<Record<string, Direction>> = { u: 'up', d: 'down', l: 'left', r: 'right' };

/** Where each swipe leads, "=" for one that changed nothing, and the state at the end. */
function play({ colorSequence, wrapEdges, ...rest }: ColorMixJamLevel, swipes: string) {
  // Each call starts afresh from the level, so games in one test don't affect each other.
  let state: ColorMixJamBoardState = initBoardState({ colorSequence, wrapEdges, ...rest });
  const trail = [...swipes].map((swipe) => {
    // A letter other than u, d, l or r counts as up.
    const next = resolveMove(state, directions[swipe] ?? 'up', colorSequence, wrapEdges);
    // Identity is enough, as resolveMove gives back the same object when the piece can't move.
    const isUnchanged = next === state;
    state = next;
    // Row and column are joined without a separator, so "06" is row 0, column 6. This stays
    // unambiguous only while both are below 10.
    return isUnchanged ? '=' : `${next.playerPos.row}${next.playerPos.col}`;
  });
  return { trail: trail.join(' '), state };
}

const WRAPS = true;

// The columns are name, board, colours, wrapping, swipes, trail and the fields expected at the
// end. In "a slide never wraps", the first l slides from column 1 to 0, the second starts at the
// edge and wraps to 4, and r wraps back to 0. In "a wrap eats upwards" the board is one column
// wide, so a sideways wrap leads to the piece's own cell and changes nothing.
test.each<[string, string[], GameColor[], boolean, string, string, Partial<ColorMixJamBoardState>]>([
  [
    'eats from afar and wins for good',
    ['P...r'],
    [Red],
    false,
    'rl',
    '04 =',
    { status: 'won', moveCount: 1 },
  ],
  ['an obstacle stops the piece', ['P.#.r'], [Red], false, 'rr', '01 =', { moveCount: 1 }],
  ['so does a colour that is not its turn', ['P.c.r'], [Red, Cyan], false, 'rr', '01 =', {}],
  ['and a tile without a colour', ['P.?'], [], false, 'rr', '01 =', { status: 'playing' }],
  ['the edge stops without wrapping', ['.P.', 'r..'], [Red], false, 'lluu', '00 = = =', {}],
  ['a slide never wraps, a wrap never slides', ['.P...', '....r'], [Red], WRAPS, 'llr', '00 04 00', {}],
  ['a wrap is blocked by an obstacle', ['P..#'], [], WRAPS, 'l', '=', {}],
  ['a wrap is blocked by another colour', ['P..c'], [Red], WRAPS, 'l', '=', {}],
  ['a wrap eats', ['P..r'], [Red], WRAPS, 'l', '03', { status: 'won' }],
  ['a wrap eats upwards', ['P', '.', 'r'], [Red], WRAPS, 'lru', '= = 20', { status: 'won' }],
  [
    'colours without tiles are skipped',
    ['Pc.g'],
    [Cyan, Red, Green],
    false,
    'r',
    '01',
    { activeColorIndex: 2, playerColor: Cyan },
  ],
  ['a colour stays while it has tiles', ['Pcc'], [Cyan, Red], false, 'r', '01', { activeColorIndex: 0 }],
  ['a board without tiles is won by moving', ['P.'], [], false, 'r', '01', { status: 'won' }],
])('%s', (_name, rows, colors, wrapEdges, swipes, trail, end) => {
  // toMatchObject looks only at the fields named, so a row that ends in {} checks just its trail.
  const result = play(level(rows, colors, wrapEdges), swipes);
  expect(result.trail).toBe(trail);
  expect(result.state).toMatchObject(end);
});

test('the built-in level: three moves win; others stop or wrap as drawn', () => {
  // From row 7, column 0: right eats the cyan tile at column 1, up slides to row 0, and right eats
  // the red one at column 6. The index ends at 2, one past the last colour.
  expect(play(TEST_LEVEL, 'rur')).toMatchObject({
    trail: '71 01 06',
    state: { status: 'won', moveCount: 3, activeColorIndex: 2, playerColor: Red },
  });
  // Cyan is still to be eaten, so the red tile at column 6 stops the piece at column 5.
  expect(play(TEST_LEVEL, 'ur').trail).toBe('00 05');
  expect(play(TEST_LEVEL, 'l').trail).toBe('77');
  expect(play(TEST_LEVEL, 'd').trail).toBe('00');
  // Nothing was changed in the level itself.
  expect(TEST_LEVEL.grid[7]?.[1]).toEqual(cells.c);
});
