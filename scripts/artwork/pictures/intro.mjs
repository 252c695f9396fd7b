/*
 * Draws the sign-in film as one SVG per moment. introFrame turns a time in seconds into a whole
 * picture: the stadium lies at the back, then the match card with its seats and friends, and the
 * talk on top. Each part works out its state from that time alone and keeps nothing between calls,
 * so frames can be drawn in whatever order. The crowd, lamps and grass are laid out once at load
 * and shared by the frames.
 */
import {
  DEFINITIONS,
  ONLINE,
  badge,
  bubble,
  card,
  controller,
  line,
  place,
  player,
  signs,
  star,
} from './props.mjs';

/*
 * The film behind the sign-in screen: somebody waits for a match, asks around, friends take their seats, and the
 * stadium lights up. It ends on the still that stays afterwards.
 *
 * The screen cuts the sides off on a phone and nothing on a tablet, so what counts stays within the middle 480 of
 * the 720 points. Logo, text and buttons cover the lower half, on a small phone even more: the higher, the safer.
 */
export const INTRO = { width: 720, height: 1040, scale: 1.5, seconds: 6, framesPerSecond: 30 };

const { width: W, height: H, seconds: END } = INTRO;
const MIDDLE = W / 2;

/**
 * Tells how far t has come from start to end, held between 0 and 1: between(1.2, 1.15, 1.35) is
 * 0.25. The clamp lets a part rest before and after its move without further checks. Start and end
 * must differ.
 */
const between = (t, start, end) => Math.min(1, Math.max(0, (t - start) / (end - start)));
/**
 * Starts fast and slows down: half the time covers 0.875 of the way.
 */
const ease = (x) => 1 - (1 - x) ** 3;
/**
 * Slow at both ends: a quarter of the time gives 0.0625, three quarters 0.9375.
 */
const easeBoth = (x) => (x < 0.5 ? 4 * x ** 3 : 1 - (2 - 2 * x) ** 3 / 2);
/** Arrives with one slight overshoot. */
const arrive = (x) => 1 + 2.2 * (x - 1) ** 3 + 1.2 * (x - 1) ** 2;
/** Floats, and comes to rest in the last picture. */
const float = (t, pace, height) => Math.sin((END - t) * pace) * height * (1 - easeBoth(between(t, 4, END)));

/** The same scatter on every run. */
const scatter = (i, salt) => {
  const value = Math.sin(i * 127.1 + salt * 311.7) * 43758.5453;
  // Keeps the fraction only. Using floor rather than truncation puts negative values into the
  // range from 0 to 1 as well: -0.25 becomes 0.75. The salt gives one person independent values
  // for place, row, light and so on.
  return value - Math.floor(value);
};

/**
 * Seconds. The last friend sets off at 2.3 and is seated at 3.15, just before this; a later
 * arrival would have to move it.
 */
const KICK_OFF = 3.2;
const CARD = { y: 178, width: 344, height: 124 };
const SEATS_Y = 194;
/**
 * Four seats 78 apart around the middle: 243, 321, 399 and 477.
 */
const seatX = (seat) => MIDDLE + (seat - 1.5) * 78;

/** Who comes when, from where, and how they look. The first one was there before. */
const FRIENDS = [
  { at: 1.85, from: [-70, 330], material: 'navy' },
  { at: -0.6, material: 'accent' },
  { at: 1.25, from: [790, 40], material: 'light' },
  { at: 2.3, from: [800, 330], material: 'accent' },
];
/**
 * Seconds that a friend needs to reach the seat.
 */
const FLIGHT = 0.85;

/** The stadium from within: the roof opens over the match, the pitch rises towards its far side. */
const ROOF = { y: -70, rx: 430, ry: 428 };
const PITCH = { y: 662, rx: 620, ry: 222 };
/**
 * The lower edge of the roof at x: 358 in the middle, about 164 at the sides of the picture. The
 * maximum keeps the root real beyond the ellipse.
 */
const onRoof = (x) => ROOF.y + ROOF.ry * Math.sqrt(Math.max(0, 1 - ((x - MIDDLE) / ROOF.rx) ** 2));
/**
 * The far edge of the pitch at x: 440 in the middle, about 481 at the sides. It holds only within
 * 620 points of the middle, which covers the whole picture.
 */
const onPitch = (x) => PITCH.y - PITCH.ry * Math.sqrt(1 - ((x - MIDDLE) / PITCH.rx) ** 2);

const ROWS = 11;
/**
 * Laid out once, so that people keep their places from frame to frame.
 */
const CROWD = Array.from({ length: 900 }, (_, i) => {
  const x = scatter(i, 1) * W;
  // Row 0 lands at 0.076 and row 10 at 0.924 of the stand, which leaves equal margins above and
  // below.
  const row = (Math.floor(scatter(i, 2) * ROWS) + 0.9) / (ROWS + 0.8);
  // The stand is the gap between roof and pitch, from 370 to 436 in the middle and much taller at
  // the sides.
  const [top, bottom] = [onRoof(x) + 12, onPitch(x) - 4];
  return {
    x,
    y: top + (bottom - top) * row,
    size: (0.7 + 1.1 * scatter(i, 5) ** 3) * (0.8 + Math.abs(x - MIDDLE) / 500),
    pace: 1 + 3 * scatter(i, 4),
    light: 0.2 + 0.8 * scatter(i, 3) ** 2,
  };
});

const LAMPS = Array.from({ length: 91 }, (_, i) => {
  // From 0.06 to 0.94 of a half turn. Since y grows downwards, this follows the lower edge of the
  // roof.
  const angle = Math.PI * (0.06 + (0.88 * i) / 90);
  return [MIDDLE + Math.cos(angle) * ROOF.rx, ROOF.y + Math.sin(angle) * ROOF.ry];
});

/** Stripes in the grass, away from the eye. */
const MOWN = Array.from({ length: 9 }, (_, i) => {
  // Stripes 42 wide with gaps of 42, the fifth one centred. Their lower ends lie three times as
  // far out, which makes them run towards the viewer.
  const [left, right] = [(i - 4.25) * 84, (i - 3.75) * 84];
  return `M${MIDDLE + left} 430H${MIDDLE + right}L${MIDDLE + right * 3} 760H${MIDDLE + left * 3}z`;
}).join('');

/**
 * The order of painting does the masking: the pitch covers the crowd's lower border, and the roof
 * is laid over the stands. The power, from 0.3 to 1, sets the strength of the lights.
 */
function stadium(t, power) {
  const crowd = CROWD.map(({ x, y, size, pace, light }, i) => {
    // The cheer runs outwards from the middle, with flashes in it.
    const start = KICK_OFF + Math.abs(x - MIDDLE) / 500;
    // Someone in the middle starts at 3.2, someone at the edge 0.72 seconds later.
    const cheer = ease(between(t, start, start + 0.4));
    // Every ninth person flashes once for 0.3 seconds, after a delay of up to a second. The last
    // flash is over by 5.22, so the closing still has none.
    const flash =
      i % 9 === 0 ? Math.sin(Math.PI * between(t, start + scatter(i, 6), start + scatter(i, 6) + 0.3)) : 0;
    // Counting back from the end brings each cosine to 1 in the last frame, whatever the pace.
    const twinkle = 0.75 + 0.25 * Math.cos((END - t) * pace);
    return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${(size * (1 + flash)).toFixed(2)}" opacity="${Math.min(1, light * twinkle * (0.45 + 0.5 * cheer) + flash).toFixed(2)}"/>`;
  });
  const roof = `cx="${MIDDLE}" cy="${ROOF.y}" rx="${ROOF.rx}" ry="${ROOF.ry}"`;
  const pitch = `cx="${MIDDLE}" cy="${PITCH.y}" rx="${PITCH.rx}" ry="${PITCH.ry}"`;
  return `
    <rect x="-40" y="-40" width="${W + 80}" height="${H + 80}" fill="url(#stands)"/>
    <g fill="#B9CEFF">${crowd.join('')}</g>
    <ellipse ${pitch} fill="url(#pitch)"/><ellipse ${pitch} fill="url(#pitchLight)" opacity="${power}"/>
    <clipPath id="grass"><ellipse ${pitch}/></clipPath>
    <g clip-path="url(#grass)"><path d="${MOWN}" fill="url(#stripe)"/></g>
    <ellipse cx="${MIDDLE}" cy="${PITCH.y}" rx="${PITCH.rx - 34}" ry="${PITCH.ry - 13}" stroke="url(#touchline)" stroke-width="2" opacity="${0.4 + 0.6 * power}"/>
    <ellipse cx="${MIDDLE}" cy="${ROOF.y}" rx="${ROOF.rx + 16}" ry="${ROOF.ry + 16}" fill="#0A1338"/>
    <ellipse ${roof} fill="url(#sky)"/>
    <ellipse ${roof} stroke="#589AFF" stroke-width="30" filter="url(#soft)" opacity="${0.2 + 0.6 * power}"/>
    <ellipse ${roof} stroke="#A9C4FF" stroke-width="1.500" opacity="${0.35 + 0.4 * power}"/>
    <g fill="#E6EEFF" opacity="${0.3 + 0.7 * power}">${LAMPS.map(([x, y]) => `<circle cx="${x.toFixed(1)}" cy="${(y + 8).toFixed(1)}" r="1.900"/>`).join('')}</g>`;
}

/** The thread that somebody draws behind them. */
const thread = (points) =>
  points
    .map(
      ([x, y], i) =>
        `<circle cx="${x}" cy="${y}" r="${5 - i * 0.6}" fill="#7FB0FF" opacity="${0.8 - i * 0.1}"/>`,
    )
    .join('');

/**
 * Dash and gap add up to 12.146, a fifteenth of the circumference at radius 29, so the ring closes
 * without a visible seam.
 */
const FREE =
  '<g stroke="#A9C4FF" stroke-opacity="0.7" stroke-linecap="round"><circle r="29" stroke-width="1.600" stroke-dasharray="5.600 6.546"/><path d="M0-7V7M-7 0H7" stroke-width="2.200"/></g>';

/**
 * The free sign fades during the last two thirds of the flight and is gone when the friend
 * arrives.
 */
const seat = (t, { at }, index) =>
  place(
    seatX(index),
    SEATS_Y,
    {},
    '<circle r="37" fill="#0A1440" opacity="0.5"/>',
    `<g opacity="${1 - between(t, at + FLIGHT / 3, at + FLIGHT)}">${FREE}</g>`,
  );

function friend(t, { at, from, material }, index) {
  // Before the start there is nothing to draw; otherwise the friend would already wait at the
  // point of departure.
  if (t < at) return '';
  const [x, y] = [seatX(index), SEATS_Y];
  // Without a from, start and seat are the same point, so the figure stays in place.
  const [fromX, fromY] = from ?? [x, y];
  // Gives the position at whatever moment, because the thread asks for eight earlier ones, 0.05 to
  // 0.225 seconds behind. Soon after landing they all fall on the seat.
  const onTheWay = (moment) => {
    const part = ease(between(moment, at, at + FLIGHT));
    return [fromX + (x - fromX) * part, fromY + (y - fromY) * part];
  };
  // Starts 0.15 seconds before the arrival, so the small spring and the online sign blend into the
  // end of the flight.
  const landed = between(t, at + FLIGHT - 0.15, at + FLIGHT + 0.3);
  const ripple = between(t, at + FLIGHT - 0.1, at + FLIGHT + 0.55);
  return [
    place(
      x,
      y,
      { opacity: ripple > 0 ? 0.7 * (1 - ripple) : 0 },
      `<circle r="${30 + 34 * ease(ripple)}" stroke="#A9C4FF" stroke-width="2"/>`,
    ),
    from ? thread(Array.from({ length: 8 }, (_, i) => onTheWay(t - 0.05 - i * 0.025))) : '',
    place(
      ...onTheWay(t),
      { scale: 0.9 + 0.1 * arrive(landed) },
      player(32, material, landed > 0 ? ONLINE : undefined),
    ),
  ].join('');
}

/** The match: dark while it waits for players, alight when all are there. */
function match(t) {
  const lit = ease(between(t, KICK_OFF, KICK_OFF + 0.45));
  // Half a sine wave: 1.06 at its peak at 3.45, and back to 1 at 3.7.
  const bounce = 1 + 0.06 * Math.sin(Math.PI * between(t, KICK_OFF, KICK_OFF + 0.5));
  const { width, height } = CARD;
  // Carries the streak of light from beyond the card's left edge to beyond its right one, so the
  // clip hides it before and after.
  const sweep = -260 + 560 * easeBoth(between(t, KICK_OFF + 0.1, KICK_OFF + 0.9));
  return place(
    MIDDLE,
    CARD.y,
    { scale: bounce },
    card(width, height, 'waiting', 26),
    `<g opacity="${lit}">${card(width, height, 'accent', 26)}</g>`,
    `<clipPath id="card"><rect x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}" rx="26"/></clipPath>
     <g clip-path="url(#card)"><path d="M${sweep - 40} -80h46l-50 160h-46z" fill="#fff" opacity="0.2"/></g>`,
    place(
      0,
      -64,
      { turn: -5, scale: 1.08 },
      controller('navy'),
      `<g opacity="${lit}">${controller('light', '#3567FD')}</g>`,
    ),
  );
}

/**
 * The scale begins at 0, peaks at about 1.05 after 0.32 seconds and settles at 1.
 */
const appear = (t, start) => ({
  scale: arrive(between(t, start, start + 0.5)),
  opacity: between(t, start, start + 0.15),
});

/** "Anybody?" is typed and sent; "I'm in" comes back. */
function talk(t) {
  // The typing dots are gone at 1.15, the moment when the lines of the message start to show.
  const sent = between(t, 1.15, 1.35);
  // The maximum cuts off the lower half of the wave, so a dot rests between hops. Each follows its
  // neighbour by 0.1 seconds.
  const dots = [-17, 0, 17].map(
    (x, i) =>
      `<circle cx="${x}" cy="${-5 * Math.max(0, Math.sin(t * 9 - i * 0.9))}" r="5" fill="#3567FD" opacity="${1 - between(t, 1.05, 1.15)}"/>`,
  );
  // The badge floats with the same pace and height as the answer, so the two move as one.
  return [
    place(
      194,
      104 + float(t, 1.7, 5),
      { turn: -5, ...appear(t, 0.35) },
      bubble(104, 58, 'light', true),
      ...dots,
      `<g opacity="${sent}"><rect x="-34" y="-13" width="68" height="8" rx="4" fill="#3567FD"/><rect x="-34" y="5" width="42" height="8" rx="4" fill="#3567FD" opacity="0.5"/></g>`,
    ),
    place(
      532,
      100 + float(t, 1.4, 6),
      { turn: 5, ...appear(t, 2.05) },
      bubble(88, 54, 'accent'),
      line(-26, -7, 52, { height: 7, opacity: 0.9 }),
      line(-26, 9, 32, { height: 7, opacity: 0.45 }),
    ),
    place(570, 72 + float(t, 1.4, 6), appear(t, 3.5), badge(14, signs.check)),
  ].join('');
}

/** One moment of the film. */
export function introFrame(t) {
  // Counts the friends who come during the film, each growing from 0 to 1. The first one is left
  // out, having been there from the start.
  const arrivals = FRIENDS.filter(({ at }) => at > 0).reduce(
    (sum, { at }) => sum + ease(between(t, at + 0.5, at + 1.1)),
    0,
  );
  // Adds up to 0.3 + 0.1 × 3 + 0.4 = 1 at the end. A further friend would push it above 1 unless
  // these shares change.
  const power = 0.3 + 0.1 * arrivals + 0.4 * ease(between(t, KICK_OFF, KICK_OFF + 0.9));
  // The stadium shrinks from 1.05 to its true size and so fills the frame throughout.
  const approach = 1.05 - 0.05 * easeBoth(between(t, 0, END));
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${W}" height="${H}" viewBox="0 0 ${W} ${H}" fill="none">${DEFINITIONS}
    <defs>
      <linearGradient id="sky" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="420"><stop stop-color="#040B2A"/><stop offset="1" stop-color="#12267A"/></linearGradient>
      <linearGradient id="stands" gradientUnits="userSpaceOnUse" x1="0" y1="200" x2="0" y2="700"><stop stop-color="#1B2C74"/><stop offset="0.6" stop-color="#0C1748"/><stop offset="1" stop-color="#00071F"/></linearGradient>
      <linearGradient id="pitch" gradientUnits="userSpaceOnUse" x1="0" y1="470" x2="0" y2="860"><stop stop-color="#16297A"/><stop offset="1" stop-color="#00071F"/></linearGradient>
      <radialGradient id="pitchLight" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="translate(360 480) scale(460 260)"><stop stop-color="#4577FF"/><stop offset="1" stop-color="#3567FD" stop-opacity="0"/></radialGradient>
      <linearGradient id="stripe" gradientUnits="userSpaceOnUse" x1="0" y1="430" x2="0" y2="640"><stop stop-color="#A9C4FF" stop-opacity="0.07"/><stop offset="1" stop-color="#A9C4FF" stop-opacity="0"/></linearGradient>
      <linearGradient id="touchline" gradientUnits="userSpaceOnUse" x1="0" y1="450" x2="0" y2="540"><stop stop-color="#A9C4FF" stop-opacity="0.7"/><stop offset="1" stop-color="#A9C4FF" stop-opacity="0"/></linearGradient>
      <linearGradient id="waiting" x2="0.6" y2="1"><stop stop-color="#35509F"/><stop offset="1" stop-color="#1A2D78"/></linearGradient>
      <filter id="soft" x="-10%" y="-20%" width="120%" height="140%"><feGaussianBlur stdDeviation="16"/></filter>
    </defs>
    <g transform="translate(${MIDDLE} 400) scale(${approach}) translate(${-MIDDLE} -400)">${stadium(t, power)}</g>
    <circle cx="${MIDDLE}" cy="${CARD.y}" r="330" fill="url(#glow)" opacity="${0.35 + 0.65 * power}"/>
    <g transform="translate(0 ${float(t, 1.2, 4)})">
      ${match(t)}
      ${FRIENDS.map((who, i) => seat(t, who, i)).join('')}
      ${FRIENDS.map((who, i) => friend(t, who, i)).join('')}
      ${place(seatX(3) + 25, SEATS_Y - 27, appear(t, 3.7), star(24))}
    </g>
    ${talk(t)}</svg>`;
}
