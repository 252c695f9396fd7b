/*
 * Composes the app's animations from layers of shapes and returns them as plain data. Values that
 * change are given as pairs of frame and value, and the outlines come from the app's own icon
 * drawings. The small ones use the icons' grid of 24, the onboarding ones a canvas of 100.
 * Everything is built once, when the module loads, and exported under its file name.
 */
import { tsImport } from 'tsx/esm/api';
import { colors } from '../palette.mjs';
import { animation, circle, fill, glow, keys, layer, path, stroke, trim } from './lottie.mjs';

/**
 * The drawings are TypeScript, which a plain module cannot import directly. The outlines below
 * need them at once, so loading is awaited here.
 */
const { iconDrawings } = await tsImport('../../../src/ui/icons/iconDrawings.ts', import.meta.url);

/** The outlines of an icon, so that an animation starts and ends exactly as the icon that it replaces. */
const outlines = (name) => path(iconDrawings[name].map(({ d }) => d).join(''));
/**
 * Relies on the order of the drawing: the first outline is the lower part, the second the upper.
 */
const [bellBottom, bellTop] = outlines('notification');
const star = outlines('star');
const bubble = outlines('chat');

const { white, yellow, accent, accentLight, night } = colors;

const LEFT_WAVES = { inner: path('M5.7 5A8 8 0 0 0 4.3 9'), outer: path('M2.9 3.2A12 12 0 0 0 1.2 8.4') };
/**
 * The left waves mirrored on the 24 grid: 5.7 becomes 24 - 5.7 = 18.3, and the arc's sweep flag
 * turns from 0 to 1. Change both sides together.
 */
const RIGHT_WAVES = {
  inner: path('M18.3 5A8 8 0 0 1 19.7 9'),
  outer: path('M21.1 3.2A12 12 0 0 1 22.8 8.4'),
};

/** A sound wave that runs along its arc and dies away. */
const wave = (name, shape, start) =>
  layer(
    name,
    [
      shape,
      trim(
        0,
        keys([
          [start, 0],
          [start + 8, 100],
        ]),
      ),
      stroke(white, 1.6),
    ],
    {
      opacity: keys([
        [start - 1, 0],
        [start, 100],
        [start + 10, 100],
        [start + 16, 0],
      ]),
    },
  );

const bellNotification = () => {
  // The bell stays small from frame 7 to 27, which leaves room at its sides for the waves. The
  // later pair starts at 12 and has faded at 28, just as the bell grows back.
  const size = keys([
    [0, 100],
    [7, 74],
    [27, 74],
    [36, 100],
  ]);
  // Each swing goes the other way, the last at half strength: 18 gives -18, 18, -9 and then rest.
  // The lower part gets the larger angle and so swings further than the bell around it.
  const swing = (angle) =>
    keys([
      [0, 0],
      [8, -angle],
      [16, angle],
      [24, -angle / 2],
      [33, 0],
    ]);
  return animation({
    size: [24, 24],
    frames: 40,
    layers: [
      layer('bell top', [bellTop, stroke(white, 2)], {
        pivot: [12, 3],
        position: [12, 3],
        scale: size,
        rotation: swing(11),
      }),
      layer('bell bottom', [bellBottom, stroke(white, 2)], {
        pivot: [12, 3],
        scale: size,
        rotation: swing(18),
      }),
      wave('outer left', LEFT_WAVES.outer, 12),
      wave('inner left', LEFT_WAVES.inner, 8),
      wave('outer right', RIGHT_WAVES.outer, 12),
      wave('inner right', RIGHT_WAVES.inner, 8),
    ],
  });
};

/** The bubble makes room for an answer, which pops up beside it. */
const chatNotification = () => {
  // Drawn twice, once as a line and once filled.
  const answer = 'M22.6 18.4a4 4 0 1 0-2.2 3.6l1.7.5a.4.4 0 0 0 .5-.5l-.5-1.6a4 4 0 0 0 .5-2z';
  // Shared by both layers of the answer, so that line and filling stay together. It grows past its
  // size to 112, settles at 100 and is gone by frame 33, before the bubble is back at full size at
  // 37.
  const pop = {
    pivot: [18.6, 18.4],
    scale: keys([
      [0, 0],
      [7, 0],
      [15, 112],
      [19, 100],
      [27, 100],
      [33, 0],
    ]),
  };
  // The bubble's line thickens as the bubble shrinks: 2.6 at 70 percent looks like 1.8, where an
  // unchanged 2 would thin to 1.4. Both sets of keys therefore use the same frames.
  return animation({
    size: [24, 24],
    frames: 40,
    layers: [
      layer('Default second chat stroke', [path(answer), stroke(white, 0.8)], pop),
      layer('Second chat fill', [path(answer), fill(white)], pop),
      layer(
        'Default chat stroke',
        [
          bubble,
          stroke(
            white,
            keys([
              [0, 2],
              [9, 2.6],
              [28, 2.6],
              [37, 2],
            ]),
          ),
        ],
        {
          pivot: [2, 2],
          scale: keys([
            [0, 100],
            [9, 70],
            [28, 70],
            [37, 100],
          ]),
        },
      ),
    ],
  });
};

/** Short rays that fly outwards from a centre. */
const rays = (name, color, { center: [x, y], from, to, count, start, width }) => {
  const lines = Array.from({ length: count }, (_, i) => {
    // The quarter turn taken off makes the first ray point straight up; five rays then stand 72
    // degrees apart.
    const angle = (i / count) * 2 * Math.PI - Math.PI / 2;
    // Around [12, 12.4], the first ray runs from 12.00 3.90 to 12.00 1.40 for the radii 8.5 and
    // 11.
    const at = (r) => `${(x + r * Math.cos(angle)).toFixed(2)} ${(y + r * Math.sin(angle)).toFixed(2)}`;
    return path(`M${at(from)}L${at(to)}`);
  });
  // The far end of the line runs ahead and the near end follows five frames later, so a short
  // piece seems to fly outwards. Each ray is drawn from the inside for this reason. With a start
  // of 13 the rays are gone at frame 33, which must lie within the animation.
  return layer(
    name,
    [
      ...lines,
      trim(
        keys([
          [start + 5, 0],
          [start + 20, 100],
        ]),
        keys([
          [start, 0],
          [start + 13, 100],
        ]),
      ),
      stroke(color, width),
    ],
    {
      opacity: keys([
        [start - 1, 0],
        [start, 100],
        [start + 18, 100],
        [start + 20, 0],
      ]),
    },
  );
};

/**
 * The point around which the star grows and turns, a little below the middle of the grid.
 */
const CENTER = [12, 12.4];

/**
 * The outline shrinks and fades while the filled star turns in from frame 4, overshoots to 86 and
 * rests at 74. That is the size at which unfavorite begins, so the two join without a jump.
 */
const favorite = () =>
  animation({
    size: [24, 24],
    frames: 40,
    layers: [
      layer('star', [star, stroke(yellow, 1.6), fill(yellow)], {
        pivot: CENTER,
        scale: keys([
          [0, 0],
          [4, 0],
          [16, 86],
          [22, 74],
        ]),
        rotation: keys([
          [4, -40],
          [20, 0],
        ]),
      }),
      layer('outline', [star, stroke(white, 2)], {
        pivot: CENTER,
        scale: keys([
          [0, 74],
          [6, 55],
        ]),
        opacity: keys([
          [4, 100],
          [9, 0],
        ]),
      }),
      rays('rays', yellow, { center: CENTER, from: 8.5, to: 11, count: 5, start: 13, width: 1.4 }),
    ],
  });

/**
 * The way back: the star shrinks from 74 and fades while the outline comes in and ends at 74,
 * where favorite starts. The fades overlap between frames 6 and 14, so the icon does not vanish in
 * between.
 */
const unfavorite = () =>
  animation({
    size: [24, 24],
    frames: 30,
    layers: [
      layer('star', [star, stroke(yellow, 1.6), fill(yellow)], {
        pivot: CENTER,
        scale: keys([
          [0, 74],
          [14, 20],
        ]),
        opacity: keys([
          [6, 100],
          [14, 0],
        ]),
      }),
      layer('outline', [star, stroke(white, 2)], {
        pivot: CENTER,
        scale: keys([
          [6, 60],
          [20, 74],
        ]),
        opacity: keys([
          [6, 0],
          [16, 100],
        ]),
      }),
    ],
  });

/** The icons drawn large for the headers of the onboarding pages: a 24 grid on a 100 canvas. */
const LARGE = 270;

const onboardingBell = () => {
  const center = [50, 50];
  const swing = (angle) =>
    keys([
      [14, 0],
      [22, -angle],
      [32, angle],
      [42, -angle / 2],
      [52, 0],
    ]);
  // Both parts of the bell share growth and place and differ only in their swing. The pivot at the
  // top of the icon is put at [50, 29], so the bell hangs from there; 270 percent makes the 24
  // grid about 65 wide.
  const bell = (rotation) => ({
    pivot: [12, 3],
    position: [50, 29],
    scale: keys([
      [0, 0],
      [12, LARGE * 1.08],
      [18, LARGE],
    ]),
    rotation,
  });
  // Unlike the waves of the small bell, these stay once they are drawn.
  const sound = (name, d, start) =>
    layer(
      name,
      [
        path(d),
        trim(
          0,
          keys([
            [start, 0],
            [start + 14, 100],
          ]),
        ),
        stroke(accentLight, 4),
      ],
      {
        opacity: keys([
          [start - 1, 0],
          [start, 100],
        ]),
      },
    );
  // The events follow one another: the bell has grown by 18, swings until 52, and the badge pops
  // up from 44 and is still at 60. The last ten frames hold the finished picture.
  return animation({
    size: [100, 100],
    frames: 70,
    layers: [
      layer('badge', [circle([66, 32], 19), stroke(night, 4), fill(accentLight)], {
        pivot: [66, 32],
        scale: keys([
          [44, 0],
          [54, 118],
          [60, 100],
        ]),
      }),
      layer('bell', [bellTop, stroke(white, 1.7), fill(accent)], bell(swing(12))),
      layer('clapper', [bellBottom, stroke(white, 1.7)], bell(swing(20))),
      sound('left wave', 'M22 28A33 33 0 0 0 17 45', 26),
      sound('right wave', 'M78 28A33 33 0 0 1 83 45', 26),
      layer('light', [circle(center, 100), glow(accent, center, 50, 0.55)], {
        pivot: center,
        scale: keys([
          [0, 40],
          [16, 100],
        ]),
      }),
    ],
  });
};

/**
 * The star first appears as an outline and turns upright by frame 18. Its filling comes between 16
 * and 26, so it is complete at the largest size, 270 times 1.08, while the rays have just set off
 * at 24.
 */
const onboardingStar = () => {
  const center = [50, 50];
  return animation({
    size: [100, 100],
    frames: 70,
    layers: [
      layer(
        'star',
        [
          star,
          stroke(yellow, 1.7),
          fill(
            yellow,
            keys([
              [16, 0],
              [26, 100],
            ]),
          ),
        ],
        {
          pivot: CENTER,
          position: center,
          scale: keys([
            [0, 0],
            [12, LARGE * 0.9],
            [18, LARGE * 0.8],
            [26, LARGE * 1.08],
            [34, LARGE],
          ]),
          rotation: keys([
            [0, -72],
            [18, 0],
          ]),
        },
      ),
      rays('rays', yellow, { center, from: 36, to: 46, count: 10, start: 24, width: 3 }),
      layer('light', [circle(center, 100), glow(yellow, center, 50, 0.32)], {
        pivot: center,
        scale: keys([
          [0, 40],
          [16, 100],
        ]),
      }),
    ],
  });
};

const typing = () => {
  const FRAMES = 60;
  // The circle lies at height 0 and the position supplies the height, so a dot rises by 4 and
  // returns within 24 frames. Its start has to be above 0 and below 36, or the keys would no
  // longer be in order.
  const dot = (x, start) =>
    layer(`dot ${x}`, [circle([x, 0], 6), fill(white)], {
      position: keys([
        [0, [0, 11.9]],
        [start, [0, 11.9]],
        [start + 11, [0, 7.9]],
        [start + 24, [0, 11.9]],
        [FRAMES, [0, 11.9]],
      ]),
      opacity: keys([
        [0, 50],
        [start, 50],
        [start + 11, 100],
        [start + 24, 50],
        [FRAMES, 50],
      ]),
    });
  // The dots follow each other eight frames apart. The last is down again at 42, so all rest at
  // the end as at the beginning and the loop has no jump.
  return animation({ size: [30, 20.8], frames: FRAMES, layers: [dot(5, 2), dot(15, 10), dot(25, 18)] });
};

/** As wide as the ring that the splash screen shows before it. */
const circularLoader = () => {
  const center = [50, 50];
  // Used by the arc and the faint track alike, so the one runs exactly on the other.
  const ring = circle(center, 92.4);
  // The arc grows from 12 to 42 percent of the ring and back during one full turn, so frame 72
  // looks like frame 0. The turn is linear because easing would make it falter at each repetition.
  return animation({
    size: [100, 100],
    frames: 72,
    layers: [
      layer(
        'arc',
        [
          ring,
          trim(
            0,
            keys([
              [0, 12],
              [36, 42],
              [72, 12],
            ]),
          ),
          stroke(white, 3.5),
        ],
        {
          pivot: center,
          rotation: keys(
            [
              [0, 0],
              [72, 360],
            ],
            'linear',
          ),
        },
      ),
      layer('track', [ring, stroke(white, 3.5, 16)]),
    ],
  });
};

/** By file name. */
export const animations = {
  typing: typing(),
  favorite: favorite(),
  unfavorite: unfavorite(),
  bell: onboardingBell(),
  star: onboardingStar(),
  circular_loader: circularLoader(),
  bell_notification: bellNotification(),
  chat_notification: chatNotification(),
};
