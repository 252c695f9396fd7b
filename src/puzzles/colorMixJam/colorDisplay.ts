/*
 * Gives each tile colour two shades and a sign, for the views that draw tiles and badges.
 */
import { GameColor } from './rules';

interface ColorDisplay {
  readonly hex: string;
  readonly darkHex: string;
  /** Tells the colours apart for those who don't see them. */
  readonly icon: string;
}

/**
 * The Record type makes a colour added to GameColor an error until it has an entry here.
 */
export const COLOR_DISPLAY: Readonly<Record<GameColor, ColorDisplay>> = {
  [GameColor.Cyan]: { hex: '#29B6F6', darkHex: '#0277BD', icon: '●' },
  [GameColor.Green]: { hex: '#66BB6A', darkHex: '#2E7D32', icon: '▲' },
  [GameColor.Yellow]: { hex: '#FFCA28', darkHex: '#F9A825', icon: '☽' },
  [GameColor.Red]: { hex: '#EF5350', darkHex: '#C62828', icon: '★' },
  [GameColor.Orange]: { hex: '#FFA726', darkHex: '#E65100', icon: '✦' },
};
