/**
 * Holds the hand-drawn pictures, keyed by the name that `drawAvatar` looks up; a name without an
 * entry gets an abstract picture instead. Each entry is only a background colour and a piece of
 * SVG markup. `drawPortrait` supplies the frame around them and paints in a fixed order: the
 * ground, a soft light over it, then the motif on top, which the light therefore does not touch.
 * The markup goes in as it stands, so it has to be well-formed and to bring its own fills and
 * strokes, because SVG fills shapes with black by default.
 */
export interface Portrait {
  /**
   * An SVG colour that fills the whole square. Some motifs repeat it for details that should look
   * cut out, such as the dots of `pip`, the lines of `ines` and the quill of `zoe`, so change it
   * in both places.
   */
  ground: string;
  /** The motif in a 100 by 100 field, inside the circle that lists cut out. */
  motif: string;
}

/**
 * Shared by motifs written as template strings; `pip` is a plain string and repeats the value, so
 * a change here does not reach it.
 */
const CREAM = '#fff4de';
/**
 * The dark tone for shapes on bright grounds: the puck of `marlow`, the prompt of `tavi` and the
 * bolt of `pax`.
 */
const INK = '#14172e';

/** Drawn by hand, so that nobody's colour and shape come near anybody else's. */
export const castPortraits: Readonly<Record<string, Portrait>> = {
  /** The sun goes down behind the marsh. */
  juno: {
    ground: '#ff6f52',
    motif: `<path fill="${CREAM}" d="M20 52a30 30 0 0 1 60 0zM22 58h56l-3 7H25zM30 71h40l-8 6H38z"/>`,
  },
  /** Stick and puck. */
  marlow: {
    ground: '#bfe9ff',
    motif: `<path fill="none" stroke="#10408f" stroke-width="10" stroke-linecap="round" stroke-linejoin="round" d="M70 22 46 70H27"/><ellipse cx="70" cy="70" rx="12" ry="7" fill="${INK}"/>`,
  },
  /** The rook. */
  sable: {
    ground: '#5b35d5',
    motif: `<path fill="${CREAM}" d="M29 24h11v8h5v-8h10v8h5v-8h11v18l-8 7 3 18H34l3-18-8-7zM28 71h44v9H28z"/>`,
  },
  /** A message on its way. */
  otto: {
    ground: '#13a877',
    motif:
      '<path fill="#fff" d="M18 47 80 22 62 76 46 60z"/><path fill="#a9ecd2" d="M80 22 46 60l-4 18-7-24z"/>',
  },
  /** A falcon's wings from above. */
  kestrel: {
    ground: '#ffd08a',
    motif:
      '<path fill="#a33a16" d="M50 27c4 0 6 4 6 9 12-5 22-2 30 9-11-2-20 2-27 10l-4 10 6 13H39l6-13-4-10c-7-8-16-12-27-10 8-11 18-14 30-9 0-5 2-9 6-9z"/>',
  },
  /** A rice cake on its leaf, under the moon. */
  mochi: {
    ground: '#1a1f4d',
    motif:
      '<path fill="#ffd54a" d="M63 14a21 21 0 1 0 19 31 18 18 0 0 1-19-31z"/><path fill="#ffb3d1" d="M20 69c0-16 11-26 26-26s26 10 26 26c0 7-7 10-26 10s-26-3-26-10z"/><path fill="#3fae6a" d="M18 63c10 8 17 11 28 11s18-3 28-11c1 13-8 19-28 19s-29-6-28-19z"/>',
  },
  /** A blackberry. */
  bram: {
    ground: '#ffc4dc',
    motif: `<g fill="#7a1f6b"><circle cx="36" cy="46" r="10"/><circle cx="64" cy="46" r="10"/><circle cx="42" cy="62" r="10"/><circle cx="58" cy="62" r="10"/><circle cx="50" cy="75" r="9"/></g><circle cx="50" cy="47" r="11" fill="#a93a95"/><path fill="#2c8a4b" d="M50 40 28 33l14-6-2-9 10 7 10-7-2 9 14 6z"/>`,
  },
  /** A prompt that waits. */
  tavi: {
    ground: '#c3f53c',
    motif: `<path fill="none" stroke="${INK}" stroke-width="11" stroke-linecap="round" stroke-linejoin="round" d="M27 32 46 50 27 68M55 70h18"/>`,
  },
  /** A feather to write with. */
  zoe: {
    ground: '#0c8fa3',
    motif:
      '<path fill="#fff" d="M77 18C46 20 28 38 32 66c22 2 42-14 45-48z"/><path fill="none" stroke="#0c8fa3" stroke-width="3.500" stroke-linecap="round" d="M62 34 34 64"/><path stroke="#fff" stroke-width="5" stroke-linecap="round" d="m33 65-9 14"/>',
  },
  /** A bear's paw. */
  north: {
    ground: '#d92f3f',
    motif:
      '<g fill="#fff"><path d="M50 50c12 0 21 10 21 19 0 8-8 9-21 9s-21-1-21-9c0-9 9-19 21-19z"/><ellipse cx="25" cy="46" rx="7" ry="9"/><ellipse cx="41" cy="32" rx="7.500" ry="10"/><ellipse cx="59" cy="32" rx="7.500" ry="10"/><ellipse cx="75" cy="46" rx="7" ry="9"/></g>',
  },
  /** Lightning. */
  pax: {
    ground: '#ffc91f',
    motif: `<path fill="${INK}" d="M57 14 26 55h19l-6 31 35-44H53z"/>`,
  },
  /** Faster. */
  wren: {
    ground: '#ff2f87',
    motif: '<path fill="#fff" d="M22 26l27 24-27 24z"/><path fill="#fff" d="M51 26l27 24-27 24z"/>',
  },
  /** A slice of yuzu. */
  yuzu: {
    ground: '#14634f',
    motif:
      '<circle cx="50" cy="50" r="32" fill="#f7e04b"/><circle cx="50" cy="50" r="27" fill="#fffbe0"/><g stroke="#fffbe0" stroke-width="4"><circle cx="50" cy="50" r="23" fill="#ffd21f" stroke="none"/><path d="M50 26v48M29 38l42 24M29 62l42-24"/></g>',
  },
  /** A volleyball. */
  ines: {
    ground: '#2b66f6',
    motif:
      '<circle cx="50" cy="50" r="31" fill="#fff"/><path fill="none" stroke="#2b66f6" stroke-width="4" stroke-linecap="round" d="M50 50C50 36 58 25 72 28M50 50c12-7 26-6 31 3M50 50c12 7 18 19 11 29M50 50c0 14-8 25-22 22M50 50c-12 7-26 6-31-3M50 50c-12-7-18-19-11-29"/>',
  },
  /** The full moon, saffron. */
  saffi: {
    ground: '#4b1d5c',
    motif:
      '<circle cx="50" cy="50" r="31" fill="#ff9a2e"/><g fill="#e0741a"><circle cx="40" cy="40" r="9"/><circle cx="62" cy="57" r="7"/><circle cx="43" cy="66" r="4.500"/><circle cx="63" cy="35" r="4"/></g>',
  },
  /** A steering wheel. */
  dario: {
    ground: '#dfe4ee',
    motif:
      '<g fill="none" stroke="#d1332e" stroke-width="9"><circle cx="50" cy="50" r="28"/><path d="M22 48h56M50 50v28"/></g><circle cx="50" cy="50" r="9" fill="#d1332e"/>',
  },
  /** The five on a die. */
  pip: {
    ground: '#8a4b24',
    motif:
      '<g transform="rotate(-12 50 50)"><rect x="24" y="24" width="52" height="52" rx="12" fill="#fff4de"/><g fill="#8a4b24"><circle cx="37" cy="37" r="5.500"/><circle cx="63" cy="37" r="5.500"/><circle cx="50" cy="50" r="5.500"/><circle cx="37" cy="63" r="5.500"/><circle cx="63" cy="63" r="5.500"/></g></g>',
  },
  /** A flake of snow. */
  halla: {
    ground: '#35b4e8',
    motif:
      '<path fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round" d="M50 19v62M23 34.500l54 31M23 65.500l54-31M41 24l9 8 9-8M41 76l9-8 9 8M23 45l11-4-2-12M77 55l-11 4 2 12M23 55l11 4-2 12M77 45l-11-4 2-12"/>',
  },
  /** A seedling. */
  rook: {
    ground: '#d9f2c4',
    motif:
      '<path fill="none" stroke="#1f7a45" stroke-width="7" stroke-linecap="round" d="M50 79V48"/><path fill="#1f7a45" d="M50 54C28 56 20 44 20 30c18-1 30 6 30 24z"/><path fill="#3cab62" d="M50 48c0-18 12-26 31-25 0 15-9 26-31 25z"/>',
  },
  /** A light in the dark. */
  lumen: {
    ground: '#1d1d22',
    motif:
      '<circle cx="50" cy="50" r="31" fill="#5a4a1c"/><circle cx="50" cy="50" r="21" fill="#b98f22"/><circle cx="50" cy="50" r="12" fill="#fff2b8"/>',
  },
};
