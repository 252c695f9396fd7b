/*
 * Draws a game's logo as SVG text, with the emblem in white lines above the title.
 */
import type { Game } from '../world/games';

/**
 * The emblem shrinks to 76 percent and moves: its point 50, 50 lands on 50, 40, centred and clear
 * of the title.
 */
export function drawLogo({ title, colours: [light, dark], emblem }: Game): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 100 100">
<defs><linearGradient id="ground" x2=".5" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>
<path fill="url(#ground)" d="M0 0h100v100H0z"/><path fill="#fff" fill-opacity=".09" d="M0 0h62L22 100H0z"/>
<g transform="translate(12 2) scale(.76)" fill="none" stroke="#fff" stroke-width="4.5" stroke-linecap="round" stroke-linejoin="round">${emblem}</g>
<text x="50" y="89" fill="#fff" font-family="Figtree" font-size="12" font-weight="800" text-anchor="middle">${title.toUpperCase()}</text>
</svg>`;
}
