const COLUMNS = 2;
/** Between the sides of a tile: pictures beyond it are shown whole within one. */
const GREATEST_RATIO = 2.5;

export interface Tile {
  left: number;
  top: number;
  width: number;
  height: number;
}

interface Size {
  width: number;
  height: number;
}

/** Places pictures in columns, each in the one that is shortest by then. */
export function layOutTiles(sizes: readonly Size[], gridWidth: number): { tiles: Tile[]; height: number } {
  const width = gridWidth / COLUMNS;
  const ends = Array.from({ length: COLUMNS }, () => 0);
  const tiles = sizes.map((size) => {
    const ratio = size.height / size.width || 1;
    const height = width * Math.min(GREATEST_RATIO, Math.max(1 / GREATEST_RATIO, ratio));
    const top = Math.min(...ends);
    const column = ends.indexOf(top);
    ends[column] = top + height;
    return { left: column * width, top, width, height };
  });
  return { tiles, height: Math.max(...ends) };
}
