/*
 * Composes two scenes from the props and exports them as finished SVG strings. Props drawn around
 * their own origin are moved by place, while the glow and the links take picture coordinates
 * directly. Later parts are painted over earlier ones, so the order of arguments is the depth: the
 * links come before the bubble and players that cover their ends. A friend row measures inwards
 * from its two ends: at width 300 the player stands at x = -118 and the end mark at 120.
 */
import {
  badge,
  bell,
  bubble,
  card,
  controller,
  glow,
  line,
  link,
  picture,
  place,
  player,
  signs,
  star,
  ONLINE,
} from './props.mjs';

/**
 * Both scenes have their coordinates written out for this width, with 180 as the middle, so
 * another value would crop or pad them, not scale them.
 */
const WIDTH = 360;

/** A friend in a list: who, what they play, and a mark at the end. */
const friendRow = (width, who, end, material = 'navy') => [
  card(width, 58, material, 17),
  place(-width / 2 + 32, 0, {}, who),
  line(-width / 2 + 62, -8, width * 0.34, { height: 6, opacity: 0.85 }),
  line(-width / 2 + 62, 8, width * 0.24, { opacity: 0.4 }),
  place(width / 2 - 30, 0, {}, end),
];

/** A night out with friends: the list in the middle, what comes from it around. */
const welcome = () =>
  picture(
    WIDTH,
    291.3,
    glow(180, 146, 146),
    link('M44 96C74 18 284 8 322 108'),
    link('M40 206C80 286 270 292 322 196'),
    place(
      180,
      86,
      { turn: -3, scale: 0.92 },
      friendRow(228, player(19, 'accent', ONLINE), place(0, 0, { scale: 0.3 }, controller('light'))),
    ),
    place(
      186,
      222,
      { turn: -3, scale: 0.92 },
      friendRow(228, player(19, 'deep'), line(-9, 0, 18, { opacity: 0.25 }), 'deep'),
    ),
    place(180, 154, { turn: -3 }, friendRow(262, player(20, 'light', ONLINE), star(24), 'accent')),
    place(
      40,
      102,
      { turn: -12 },
      bubble(62, 42, 'navy'),
      ...[-13, 0, 13].map((x) => `<circle cx="${x}" r="4" fill="#fff"/>`),
    ),
    place(310, 222, { turn: 12, scale: 0.8 }, controller('navy')),
    place(318, 92, {}, player(24, 'accent', ONLINE)),
    place(48, 214, {}, player(20, 'light', ONLINE)),
  );

/** A favourite stands out of the list, and the phone says so. */
const favourites = () =>
  picture(
    WIDTH,
    281.4,
    glow(180, 141, 141),
    place(
      180,
      44,
      { scale: 0.84, opacity: 0.75 },
      friendRow(276, player(19, 'deep'), star(22, 'navy'), 'deep'),
    ),
    place(
      180,
      236,
      { scale: 0.84, opacity: 0.75 },
      friendRow(276, player(19, 'deep'), star(22, 'navy'), 'deep'),
    ),
    place(180, 106, { turn: -2 }, friendRow(300, player(20, 'accent', ONLINE), star(28))),
    place(180, 174, { turn: -2 }, friendRow(300, player(20, 'light', ONLINE), star(28))),
    place(322, 40, { turn: 12, scale: 0.86 }, bell()),
    place(343, 20, {}, badge(10, signs.plus)),
    place(38, 234, { turn: -12, scale: 0.56 }, controller('accent', '#fff')),
  );

/**
 * The scenes are drawn once, as the module loads, so importers get strings and not functions.
 */
export const onboarding = { onboarding_welcome: welcome(), onboarding_favourites: favourites() };
