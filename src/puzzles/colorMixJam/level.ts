/*
 * Lays out a board by hand, with short names for cells so that the rows read as a picture.
 */
import { type Cell, CellType, type ColorMixJamLevel, GameColor } from './rules';

/**
 * One object fills many squares. That works since cells are readonly and a move puts in another
 * cell instead of changing this one.
 */
const E: Cell = { type: CellType.Empty };
const O: Cell = { type: CellType.Obstacle };
const tc = (color: GameColor): Cell => ({ type: CellType.Tile, color });

const cyan = tc(GameColor.Cyan);
const red = tc(GameColor.Red);

/** The one built-in level. */
export const TEST_LEVEL: ColorMixJamLevel = {
  id: 'test-001',
  size: { rows: 8, cols: 8 },
  wrapEdges: true,
  colorSequence: [GameColor.Cyan, GameColor.Red],
  playerStart: { row: 7, col: 0 },
  // prettier-ignore
  grid: [
    [E, E,    E, E, E, E, red, E],
    [E, E,    E, E, E, E, E,   E],
    [E, E,    O, E, E, E, E,   E],
    [E, E,    E, E, E, E, E,   E],
    [E, E,    E, E, E, E, E,   E],
    [E, E,    E, E, E, O, E,   E],
    [E, E,    E, E, E, E, E,   E],
    [E, cyan, E, E, E, E, E,   E],
  ],
};
