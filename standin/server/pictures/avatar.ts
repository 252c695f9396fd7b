/*
 * Draws the picture for a name as SVG text. A name in `castPortraits` gets its hand-drawn motif;
 * for others, `hash` turns the name into a number from which palette, motif and rotation are
 * picked. Nothing is stored or random, so changing the hash, the lists or their order changes
 * pictures that people already know.
 */
import { castPortraits, type Portrait } from './castPortraits';

/** Night sky, light, accent: the three colours of a picture. */
const PALETTES = [
  ['#0b1d3a', '#4fd1ff', '#7b61ff'],
  ['#2a0f2e', '#ff7ab8', '#ffb347'],
  ['#06281f', '#5ef2a6', '#22b8cf'],
  ['#2b1408', '#ffc857', '#ff5d5d'],
  ['#151238', '#a78bfa', '#f472b6'],
  ['#0a2433', '#e8f1ff', '#38bdf8'],
  ['#23250a', '#e2f25c', '#2dd4a7'],
  ['#300d18', '#ff8f6b', '#c94bff'],
] as const;

/** Two overlapping shapes in a 100 by 100 field, drawn around its middle. */
const MOTIFS = [
  ['<circle cx="38" cy="50" r="25"/>', '<circle cx="62" cy="50" r="25"/>'],
  [
    '<rect x="18" y="26" width="42" height="42" rx="13"/>',
    '<rect x="40" y="34" width="42" height="42" rx="13"/>',
  ],
  ['<path d="M50 18C78 18 82 50 50 50S22 82 50 82 18 50 50 18Z"/>', '<circle cx="50" cy="50" r="19"/>'],
  [
    '<rect x="14" y="34" width="72" height="20" rx="10"/>',
    '<rect x="30" y="46" width="40" height="36" rx="18"/>',
  ],
  ['<path d="M50 14 82 70Q84 76 78 76H22Q16 76 18 70Z"/>', '<circle cx="50" cy="66" r="22"/>'],
  [
    '<path d="M20 50a30 30 0 0 1 60 0Z"/>',
    '<path d="M20 50a30 30 0 0 0 60 0Z" transform="translate(9 -7)"/>',
  ],
  [
    '<rect x="24" y="16" width="24" height="68" rx="12"/>',
    '<rect x="42" y="16" width="34" height="50" rx="17"/>',
  ],
] as const;

/** The picture with this name: the player's own, or an abstract one that is always the same. */
export function drawAvatar(name: string): string {
  const portrait = castPortraits[name];
  return portrait ? drawPortrait(portrait) : drawAbstract(name);
}

/** Flat, with a little light from the upper left. */
const drawPortrait = ({ ground, motif }: Portrait): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 100 100">
<radialGradient id="light" cx=".25" cy=".15" r="1"><stop stop-color="#fff" stop-opacity=".22"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
<path fill="${ground}" d="M0 0h100v100H0z"/><path fill="url(#light)" d="M0 0h100v100H0z"/>${motif}
</svg>`;

function drawAbstract(name: string): string {
  const seed = hash(name);
  const [night, light, accent] = pick(PALETTES, seed);
  // Different bits of the seed decide each part, so that names with the same colours can differ in
  // shape. A seed of 100 takes palette 100 % 8 = 4 and, as 100 >>> 5 is 3, motif 3.
  const [back, front] = pick(MOTIFS, seed >>> 5);
  // Steps of 15 degrees from -90 to 75: a remainder of 0 gives -90, one of 7 gives 15.
  const turn = (((seed >>> 11) % 12) - 6) * 15;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 100 100">
<defs>
<radialGradient id="sky" cx=".3" cy=".15" r="1.1"><stop stop-color="${accent}" stop-opacity=".75"/><stop offset=".55" stop-color="${night}"/><stop offset="1" stop-color="${night}"/></radialGradient>
<linearGradient id="back" x2="1" y2="1"><stop stop-color="${accent}"/><stop offset="1" stop-color="${accent}" stop-opacity=".25"/></linearGradient>
<linearGradient id="front" x2=".6" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${light}" stop-opacity=".35"/></linearGradient>
</defs>
<path fill="${night}" d="M0 0h100v100H0z"/><path fill="url(#sky)" d="M0 0h100v100H0z"/>
<g transform="translate(50 50) rotate(${turn}) scale(1.18) translate(-50 -50)" stroke="#fff" stroke-opacity=".4" stroke-width=".8"><g fill="url(#back)">${back}</g><g fill="url(#front)">${front}</g></g>
</svg>`;
}

function pick<T>(choices: readonly T[], seed: number): T {
  // Needs a non-empty list and a seed that is a whole number from zero up, or the index misses the
  // list.
  return choices[seed % choices.length] as T;
}

function hash(text: string): number {
  let value = 2166136261;
  // `Math.imul` multiplies within 32 bits; a plain product would outgrow the exact integers and
  // lose its low bits.
  for (const character of text) value = Math.imul(value ^ character.charCodeAt(0), 16777619);
  // Mixes the high bits into the low ones, which `pick` depends on, and makes the result unsigned.
  return (value ^ (value >>> 15)) >>> 0;
}
