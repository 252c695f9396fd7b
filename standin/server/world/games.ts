/*
 * Maps product ids to what is needed to draw a game's logo and name it. Emblems are bare SVG
 * elements without a surrounding svg, so whoever draws them supplies the 100 by 100 view box and
 * the stroke. Two editions of a series share one emblem constant and differ in title and colours,
 * so changing a constant changes both.
 */
import { lantheProductId, ProductId } from '#/device/productIds';

export interface Game {
  title: string;
  /** Ground and emblem colours of its logo. */
  colours: readonly [string, string];
  /** The emblem in a 100 by 100 field, drawn with a white line. */
  emblem: string;
}

const sticks = '<path d="M24 18 54 66q3 6 10 6h16M76 18 46 66q-3 6-10 6H20"/><path d="M43 86h14"/>';
/**
 * The last path is only 0.1 long but 9 wide. It shows as a round dot only when the surrounding
 * stroke has round caps.
 */
const helmet =
  '<path d="M32 78C20 71 14 59 15 46 17 28 31 16 49 16c18 0 31 11 33 28H58l-5 24c-1 7-5 10-11 10Z"/><path d="M56 56h30M53 68h31M86 56l-4 24H68L53 68"/><path d="M35 54v.1" stroke-width="9"/>';
const ball =
  '<path d="M22 78C22 44 44 22 78 22c0 34-22 56-56 56Z"/><path d="M36 64 64 36M42 50l8 8M50 42l8 8"/>';
/**
 * The pitch runs from 18 to 82 across and from 32 to 68 down, so its centre is 50, 50, where the
 * halfway line and the circle sit.
 */
const field =
  '<path d="M18 32h64v36H18ZM50 32v36"/><circle cx="50" cy="50" r="9"/><path d="M18 42h9v16h-9M82 42h-9v16h9"/>';
const sight = '<circle cx="50" cy="50" r="27"/><path d="M50 14v22M50 64v22M14 50h22M64 50h22"/>';

/**
 * An id that isn't listed reads as undefined.
 */
export const games: Readonly<Record<string, Game>> = {
  [ProductId.Glacen25]: { title: 'Glacen 25', colours: ['#0c3b66', '#0a1730'], emblem: sticks },
  [ProductId.Glacen26]: { title: 'Glacen 26', colours: ['#1f8fd6', '#0b2350'], emblem: sticks },
  [ProductId.Quarren25]: { title: 'Quarren 25', colours: ['#7a3b12', '#2a1208'], emblem: helmet },
  [ProductId.Quarren26]: { title: 'Quarren 26', colours: ['#e0752a', '#4b1a12'], emblem: helmet },
  [ProductId.Scrimmo25]: { title: 'Scrimmo 25', colours: ['#7d690a', '#2b2204'], emblem: ball },
  [ProductId.Scrimmo26]: { title: 'Scrimmo 26', colours: ['#c9a400', '#453503'], emblem: ball },
  [ProductId.Veldra25]: { title: 'Veldra 25', colours: ['#0e5238', '#06221b'], emblem: field },
  [ProductId.Veldra26]: { title: 'Veldra 26', colours: ['#1fae6a', '#0a3b36'], emblem: field },
  [ProductId.DemoClient]: {
    title: 'Orvel Demo',
    colours: ['#4b5568', '#1a2030'],
    emblem: '<path d="M38 28 74 50 38 72Z"/>',
  },
  [ProductId.AVL6]: { title: 'AVL 6', colours: ['#f03c0c', '#4a0b06'], emblem: sight },
  [lantheProductId]: {
    title: 'Lanthe',
    colours: ['#3b5bdb', '#101b3f'],
    emblem: '<path d="M24 30h52v34H24ZM40 78h20M50 64v14"/>',
  },
};
