/** The colours of tiles. */
export enum GameColor {
  Cyan = 'cyan',
  Green = 'green',
  Yellow = 'yellow',
  Red = 'red',
  Orange = 'orange',
}

export enum CellType {
  Empty = 'empty',
  Obstacle = 'obstacle',
  Tile = 'tile',
  Player = 'player',
}

export interface Cell {
  readonly type: CellType;
  /** Of a tile. One without a colour can never be eaten. */
  readonly color?: GameColor;
}

/** Rows from the top, each with its cells from the left. */
export type Grid = readonly (readonly Cell[])[];

export interface Position {
  readonly row: number;
  readonly col: number;
}

export type Direction = 'up' | 'down' | 'left' | 'right';

export const DIRECTION_VECTORS: Readonly<Record<Direction, Position>> = {
  up: { row: -1, col: 0 },
  down: { row: 1, col: 0 },
  left: { row: 0, col: -1 },
  right: { row: 0, col: 1 },
};

export interface ColorMixJamLevel {
  readonly id: string;
  readonly size: { readonly rows: number; readonly cols: number };
  /** Whether the piece may pass from one edge to the opposite one. */
  readonly wrapEdges: boolean;
  /** The order in which colours may be eaten. */
  readonly colorSequence: readonly GameColor[];
  readonly playerStart: Position;
  readonly grid: Grid;
}

/** One game as it stands. Moves make new states and leave this one as it is. */
export interface ColorMixJamBoardState {
  readonly grid: Grid;
  readonly playerPos: Position;
  /** The colour eaten last; at the start the first of the sequence. */
  readonly playerColor?: GameColor;
  /** Which colour of the sequence may be eaten now. Past its end, none may. */
  readonly activeColorIndex: number;
  readonly moveCount: number;
  readonly status: 'playing' | 'won';
}

const EMPTY: Cell = { type: CellType.Empty };

export const hasAnyTiles = (grid: Grid): boolean =>
  grid.some((row) => row.some(({ type }) => type === CellType.Tile));

export const hasRemainingTiles = (grid: Grid, tileColor: GameColor): boolean =>
  grid.some((row) => row.some(({ type, color }) => type === CellType.Tile && color === tileColor));

export const getActiveColor = (
  { activeColorIndex }: ColorMixJamBoardState,
  colorSequence: readonly GameColor[],
): GameColor | undefined => colorSequence[activeColorIndex];

const isSame = (a: Position, b: Position) => a.row === b.row && a.col === b.col;

const cellAt = (grid: Grid, { row, col }: Position): Cell | undefined => grid[row]?.[col];

/** The other rows stay the same lists, so that whoever draws them sees that nothing has changed. */
const withEmptyCell = (grid: Grid, { row, col }: Position): Grid =>
  grid.map((cells, index) =>
    index === row ? cells.map((cell, column) => (column === col ? EMPTY : cell)) : cells,
  );

export function initBoardState({
  grid,
  playerStart,
  colorSequence,
}: ColorMixJamLevel): ColorMixJamBoardState {
  return {
    grid: withEmptyCell(grid, playerStart),
    playerPos: { ...playerStart },
    playerColor: colorSequence[0],
    activeColorIndex: 0,
    moveCount: 0,
    status: 'playing',
  };
}

/** The board after one swipe. A swipe that changes nothing gives back the very same state. */
export function resolveMove(
  state: ColorMixJamBoardState,
  direction: Direction,
  colorSequence: readonly GameColor[],
  wrapEdges: boolean,
): ColorMixJamBoardState {
  if (state.status !== 'playing') return state;
  const activeColor = getActiveColor(state, colorSequence);
  const playerPos = findDestination(state, DIRECTION_VECTORS[direction], activeColor, wrapEdges);
  if (isSame(playerPos, state.playerPos)) return state;

  const hasEaten = cellAt(state.grid, playerPos)?.type === CellType.Tile;
  const grid = hasEaten ? withEmptyCell(state.grid, playerPos) : state.grid;
  return {
    grid,
    playerPos,
    playerColor: hasEaten ? activeColor : state.playerColor,
    activeColorIndex: hasEaten
      ? nextColorIndex(grid, state.activeColorIndex, colorSequence)
      : state.activeColorIndex,
    moveCount: state.moveCount + 1,
    status: hasAnyTiles(grid) ? 'playing' : 'won',
  };
}

/** Where a move ends: before what stops the piece, or on the tile that it eats. */
function findDestination(
  { grid, playerPos }: ColorMixJamBoardState,
  step: Position,
  activeColor: GameColor | undefined,
  wrapEdges: boolean,
): Position {
  const canEnter = ({ type, color }: Cell) =>
    type === CellType.Tile ? color !== undefined && color === activeColor : type !== CellType.Obstacle;

  for (let position = playerPos; ;) {
    const next = { row: position.row + step.row, col: position.col + step.col };
    const cell = cellAt(grid, next);
    if (!cell) {
      // Only a piece that stands at the edge wraps: a slide ends there, and so does the wrap itself.
      if (!wrapEdges || position !== playerPos) return position;
      const opposite = wrap(grid, next);
      const oppositeCell = cellAt(grid, opposite);
      return oppositeCell && canEnter(oppositeCell) ? opposite : position;
    }
    if (!canEnter(cell)) return position;
    if (cell.type === CellType.Tile) return next;
    position = next;
  }
}

function wrap(grid: Grid, { row, col }: Position): Position {
  const rows = grid.length;
  const cols = grid[0]?.length ?? 0;
  return { row: (row + rows) % rows, col: (col + cols) % cols };
}

/** Skips the colours of which no tile is left. */
function nextColorIndex(grid: Grid, index: number, colorSequence: readonly GameColor[]): number {
  const isLeft = (color: GameColor) => hasRemainingTiles(grid, color);
  const ahead = colorSequence.slice(index).findIndex(isLeft);
  return ahead < 0 ? colorSequence.length : index + ahead;
}
