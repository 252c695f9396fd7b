/*
 * Composes the pictures for the app's empty areas from the shared props. Each function places
 * props by their middle, tilts them and nests smaller ones inside, then hands the pieces to
 * picture with the width and height. All of them run once while the module loads, so a mistake in
 * one drawing stops the build whichever target was asked for.
 */
import { ANSWER, BUBBLE } from './logos.mjs';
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
  solid,
  ONLINE,
} from './props.mjs';

/*
 * 302 points wide at the proportions that the empty areas give them. A glow already lies behind them there.
 */
const WIDTH = 302;

/**
 * The controller and lines are given inside the place call of their bubble, so their coordinates
 * count from its middle and they follow when it is moved or turned.
 */
const friendChat = () =>
  picture(
    WIDTH,
    165,
    place(
      112,
      54,
      { turn: -3 },
      bubble(136, 58, 'navy'),
      line(-50, -9, 88),
      line(-50, 8, 56, { opacity: 0.22 }),
    ),
    place(
      194,
      110,
      { turn: 3 },
      bubble(132, 54, 'accent', true),
      place(-32, 0, { scale: 0.42 }, controller('light')),
      line(4, -8, 46, { opacity: 0.9 }),
      line(4, 8, 30, { opacity: 0.55 }),
    ),
    place(40, 112, {}, player(21, 'navy', ONLINE)),
    place(262, 46, {}, player(21, 'accent', ONLINE)),
  );

/**
 * The three dots of the waiting answer fade from left to right, with opacities of 0.9, 0.65 and
 * 0.4.
 */
const nonFriendChat = () =>
  picture(
    WIDTH,
    165,
    place(
      176,
      56,
      { turn: 3 },
      bubble(138, 60, 'deep', true),
      line(-50, -9, 70, { opacity: 0.25 }),
      line(-50, 8, 96, { opacity: 0.14 }),
    ),
    place(
      122,
      106,
      { turn: -3 },
      bubble(140, 60, 'navy'),
      ...[-22, 0, 22].map((x, i) => `<circle cx="${x}" r="6.500" fill="#fff" opacity="${0.9 - i * 0.25}"/>`),
    ),
    place(254, 112, {}, player(24, 'navy'), place(19, 17, {}, badge(11, signs.plus))),
  );

const friendRequests = () => {
  // Builds one card around its own origin. The figure switches to the light material on an accent
  // card, where an accent one would not stand out. An empty string as mark leaves the card without
  // a badge.
  const request = (material, mark) => [
    card(106, 128, material, 18),
    place(0, -24, {}, player(24, material === 'accent' ? 'light' : 'accent')),
    line(-30, 17, 60, { height: 6, opacity: 0.7 }),
    line(-20, 31, 40, { opacity: 0.3 }),
    mark,
  ];
  // The side cards stand 77 points left and right of the middle at 151 and tilt by opposite
  // angles. The front card comes last in the list and alone carries the check.
  return picture(
    WIDTH,
    182.5,
    place(74, 96, { turn: -9, scale: 0.84 }, request('deep', '')),
    place(228, 96, { turn: 9, scale: 0.84 }, request('deep', '')),
    place(151, 88, {}, request('navy', place(0, 62, {}, badge(17, signs.check)))),
  );
};

/** One card for each kind of device, all on one thread. */
const platforms = () => {
  // The rectangle is centred on the origin so that it turns together with its device: 22 by 40
  // starts at -11 and -20.
  const screen = (w, h, r) =>
    `<rect x="${-w / 2}" y="${-h / 2}" width="${w}" height="${h}" rx="${r}" fill="#0B1130"/>`;
  const phone = [card(30, 54, 'navy', 7), screen(22, 40, 3), place(0, -3, {}, player(7, 'accent'))];
  const monitor = [
    `<path d="M-5 20h10l3 13h-16z" fill="#2A3566"/><rect x="-16" y="31" width="32" height="4" rx="2" fill="#46558F"/>`,
    place(
      0,
      -4,
      {},
      card(74, 48, 'navy', 7),
      screen(64, 38, 3),
      place(0, 0, { scale: 0.9 }, player(10, 'accent')),
    ),
  ];
  // The screen ends 21 points from the middle. The cross and the button start at 26, so they sit
  // beside it on the case.
  const handheld = [
    card(78, 38, 'navy', 12),
    screen(42, 28, 3),
    `<path d="M-30-9v8M-34-5h8" stroke="#fff" stroke-width="2.600" stroke-linecap="round"/><circle cx="30" cy="-5" r="4" fill="#589AFF"/>`,
    place(0, 0, {}, player(8, 'accent')),
  ];
  // The thread runs from 20 to 284 and comes first, ahead of the devices strung along it.
  return picture(
    WIDTH,
    111.5,
    link('M20 78C60 108 110 94 151 84S246 106 284 74'),
    place(30, 54, { turn: -8 }, phone),
    place(84, 40, { turn: -4, scale: 0.9 }, monitor),
    place(222, 42, { turn: 7, scale: 0.98 }, handheld),
    place(151, 62, { scale: 0.86 }, controller('accent', '#fff')),
    place(278, 62, { turn: 6 }, player(17, 'light', ONLINE)),
  );
};

const notifications = () => {
  // The lines adapt to the card: a width of 146 gives a start of -29 and lengths of 76 and 45.6.
  // The first 44 points are left for the content.
  const update = (w, content) => [
    card(w, 42, 'navy', 13),
    content,
    line(-w / 2 + 44, -6, w - 70, { opacity: 0.6 }),
    line(-w / 2 + 44, 7, (w - 70) * 0.6, { opacity: 0.25 }),
  ];
  // Both cards share one tilt, and the bell between them leans the other way.
  return picture(
    WIDTH,
    167,
    place(88, 44, { turn: -5, scale: 0.92 }, update(146, place(-52, 0, {}, player(12, 'accent')))),
    place(
      212,
      128,
      { turn: -5, scale: 0.92 },
      update(146, place(-52, 0, { scale: 0.24 }, controller('light'))),
    ),
    place(140, 82, { turn: 8, scale: 1.25 }, bell()),
    `<g stroke="#A9C4FF" stroke-width="3" stroke-linecap="round"><path d="M190 36q12 10 13 26"/><path d="M205 24q16 15 18 37" opacity="0.5"/></g>`,
  );
};

/** Two sides of a pitch who met in a match. */
const recentlyMet = () => {
  // The markings keep 8 points to the edge of the card: 58 of its half height of 66, and 99 of its
  // half width of 107.
  const field = [
    card(214, 132, 'navy', 20),
    `<g stroke="#fff" stroke-width="2" opacity="0.28"><path d="M0-58V58"/><circle r="25"/><path d="M-99-30h28v60h-28M99-30h-28v60h28"/></g>`,
  ];
  // The link ends within about 6 points of each figure's middle, so its ends disappear beneath
  // them.
  return picture(
    WIDTH,
    222.5,
    place(151, 122, { turn: -6 }, field),
    link('M92 134Q151 72 212 102'),
    place(88, 138, {}, player(29, 'accent', ONLINE)),
    place(216, 102, {}, player(29, 'light')),
    place(151, 38, {}, badge(23, signs.clock)),
    place(236, 178, { turn: 12, scale: 0.62 }, controller('accent', '#fff')),
  );
};

/** The two bubbles of the logo, unplugged from each other. Stands alone, so it brings its own light. */
const errorState = () => {
  // Draws the same curve twice. The dark stroke of 9 under the light one of 5 leaves an outline of
  // 2 points on each side.
  const cable = (d) =>
    `<path d="${d}" stroke="#0B1130" stroke-width="9" stroke-linecap="round"/><path d="${d}" stroke="#7FB0FF" stroke-width="5" stroke-linecap="round"/>`;
  // The pins start at the card's right edge, at heights of -6 and 6. The socket's slots have the
  // same heights on its left side, and both parts get the same turn, so pins and slots stay
  // parallel.
  const plug = [
    `<path d="M16-6H27M16 6H27" stroke="#DDE8FF" stroke-width="4" stroke-linecap="round"/>`,
    card(32, 30, 'light', 8),
  ];
  const socket = [
    card(32, 34, 'navy', 8),
    `<path d="M-9-6h4M-9 6h4" stroke="#589AFF" stroke-width="4" stroke-linecap="round"/>`,
  ];
  // Each cable ends near a bubble and near its plug or socket. Moving one of these means changing
  // the end of the curve as well.
  return picture(
    WIDTH,
    264,
    glow(151, 132, 131),
    cable('M84 92C76 176 92 198 118 184'),
    cable('M222 166C232 92 210 76 182 98'),
    place(
      82,
      76,
      { turn: -12, scale: 1.35 },
      solid(BUBBLE, 'accent'),
      line(-22, -18, 30, { opacity: 0.9 }),
      line(-22, -5, 20, { opacity: 0.5 }),
    ),
    place(
      222,
      188,
      { turn: -12, scale: 1.35 },
      solid(ANSWER, 'navy'),
      line(-8, 7, 34, { opacity: 0.6 }),
      line(-8, 20, 22, { opacity: 0.3 }),
    ),
    place(128, 176, { turn: -42 }, plug),
    place(172, 110, { turn: -42 }, socket),
    `<g stroke="#FFFFFF" stroke-width="3.5" stroke-linecap="round"><path d="M134 132l-11-7M146 122l-3-13M170 156l12 5M160 166l4 12" opacity="0.85"/></g>`,
  );
};

/**
 * The keys become the file names under assets/empty.
 */
export const emptyStates = {
  empty_friend_chat: friendChat(),
  empty_non_friend_chat: nonFriendChat(),
  friend_requests: friendRequests(),
  friend_platform_logos: platforms(),
  notifications: notifications(),
  rm_info: recentlyMet(),
  error_state: errorState(),
};
