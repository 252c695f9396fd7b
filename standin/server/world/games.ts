import { lantheProductId, ProductId } from '#/device/productIds';

export interface Game {
  title: string;
  /** Ground and emblem colours of its logo. */
  colours: readonly [string, string];
  /** The emblem in a 100 by 100 field, drawn with a white line. */
  emblem: string;
}

const crystal =
  '<path d="M50 20v60M24 35l52 30M24 65l52-30M42 26l8 7 8-7M42 74l8-7 8 7M25 46l10-4-2-11M75 54l-10 4 2 11M25 54l10 4-2 11M75 46l-10-4 2-11"/>';
const stones = '<path d="M24 62 40 30h22l14 24-12 20H34Z"/><path d="m40 30 10 26 26-2M50 56 34 74"/>';
const scrimmage =
  '<path d="M22 78C22 44 44 22 78 22c0 34-22 56-56 56Z"/><path d="M36 64 64 36M42 50l8 8M50 42l8 8"/>';
const field =
  '<path d="M18 32h64v36H18ZM50 32v36"/><circle cx="50" cy="50" r="9"/><path d="M18 42h9v16h-9M82 42h-9v16h9"/>';
const wings = '<path d="M50 20 58 52 86 66 56 64 50 80 44 64 14 66 42 52Z"/>';

export const games: Readonly<Record<string, Game>> = {
  [ProductId.Glacen25]: { title: 'Glacen 25', colours: ['#0c3b66', '#0a1730'], emblem: crystal },
  [ProductId.Glacen26]: { title: 'Glacen 26', colours: ['#1f8fd6', '#0b2350'], emblem: crystal },
  [ProductId.Quarren25]: { title: 'Quarren 25', colours: ['#7a3b12', '#2a1208'], emblem: stones },
  [ProductId.Quarren26]: { title: 'Quarren 26', colours: ['#e0752a', '#4b1a12'], emblem: stones },
  [ProductId.Scrimmo25]: { title: 'Scrimmo 25', colours: ['#7d690a', '#2b2204'], emblem: scrimmage },
  [ProductId.Scrimmo26]: { title: 'Scrimmo 26', colours: ['#c9a400', '#453503'], emblem: scrimmage },
  [ProductId.Veldra25]: { title: 'Veldra 25', colours: ['#0e5238', '#06221b'], emblem: field },
  [ProductId.Veldra26]: { title: 'Veldra 26', colours: ['#1fae6a', '#0a3b36'], emblem: field },
  [ProductId.DemoClient]: {
    title: 'Orvel Demo',
    colours: ['#4b5568', '#1a2030'],
    emblem: '<path d="M38 28 74 50 38 72Z"/>',
  },
  [ProductId.AVL6]: { title: 'AVL 6', colours: ['#f03c0c', '#4a0b06'], emblem: wings },
  [lantheProductId]: {
    title: 'Lanthe',
    colours: ['#3b5bdb', '#101b3f'],
    emblem: '<path d="M24 30h52v34H24ZM40 78h20M50 64v14"/>',
  },
};
