import { BUBBLE, ANSWER } from './logos.mjs';
import { DEFINITIONS, ONLINE, controller, place, player, star } from './props.mjs';

/*
 * The film behind the login screen: floodlights come on, two players link up, their friends gather around.
 * It ends on the still that stays afterwards. The lower half lies in the shade of the screen's texts.
 */
export const INTRO = { width: 540, height: 1170, seconds: 6, framesPerSecond: 30 };

const { width: W, height: H, seconds: END } = INTRO;
const CENTER = [270, 400];

const between = (t, start, end) => Math.min(1, Math.max(0, (t - start) / (end - start)));
const ease = (x) => 1 - (1 - x) ** 3;
/** Arrives with one slight overshoot. */
const arrive = (x) => 1 + 2.2 * (x - 1) ** 3 + 1.2 * (x - 1) ** 2;

/** The same scatter on every run. */
const scatter = (i, salt) => {
  const value = Math.sin(i * 127.1 + salt * 311.7) * 43758.5453;
  return value - Math.floor(value);
};

function floodlight(side, power) {
  const x = side < 0 ? 62 : W - 62;
  const lamps = Array.from(
    { length: 12 },
    (_, i) =>
      `<circle cx="${((i % 4) - 1.5) * 17}" cy="${(Math.floor(i / 4) - 1) * 17}" r="6.5" fill="#DDE8FF" opacity="${0.12 + 0.88 * power}"/>`,
  );
  return `
    <g opacity="${power}">
      <path d="M${x - 34} 150L${x - side * 250 - 170} 1050H${x - side * 250 + 230}L${x + 34} 150z" fill="url(#beam)" filter="url(#soft)"/>
      <circle cx="${x}" cy="150" r="150" fill="url(#flare)"/>
    </g>
    <path d="M${x} 176V760" stroke="#18224D" stroke-width="7"/>
    <g transform="translate(${x} 150) skewY(${-side * 7})"><rect x="-38" y="-29" width="76" height="58" rx="8" fill="#131B40" stroke="#34427D"/>${lamps.join('')}</g>`;
}

/** Stands full of phone lights, and the pitch below them. */
function stadium(t, power) {
  const crowd = Array.from({ length: 230 }, (_, i) => {
    const angle = Math.PI * (1.02 + 0.96 * scatter(i, 1));
    const row = 1 + 0.36 * scatter(i, 2);
    const x = W / 2 + Math.cos(angle) * 400 * row;
    const y = 930 + Math.sin(angle) * 205 * row;
    const twinkle = 0.16 + 0.5 * scatter(i, 3) * (0.6 + 0.4 * Math.sin((t - END) * (1 + 3 * scatter(i, 4))));
    return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${(1 + 1.6 * scatter(i, 5)).toFixed(1)}" fill="#A9C4FF" opacity="${twinkle.toFixed(2)}"/>`;
  });
  return `
    <ellipse cx="270" cy="930" rx="560" ry="290" fill="#0A1233"/><ellipse cx="270" cy="930" rx="400" ry="205" fill="#0D1A4A"/>${crowd.join('')}
    <ellipse cx="270" cy="945" rx="372" ry="172" fill="url(#pitch)" opacity="${0.25 + 0.75 * power}"/>
    <g stroke="#A9C4FF" stroke-opacity="0.45" stroke-width="2.5"><path d="M270 775V1115M0 945H0"/><ellipse cx="270" cy="925" rx="92" ry="38"/></g>`;
}

const FRIENDS = [
  [-176, -128, 30, 'light', true],
  [158, -172, 34, 'accent', true],
  [196, 42, 27, 'light', true],
  [-196, 74, 33, 'accent', true],
  [-62, -226, 22, 'navy', false],
  [112, 178, 25, 'navy', true],
];

function friends(t) {
  return FRIENDS.map(([x, y, radius, material, online], i) => {
    const start = 2.5 + i * 0.22;
    const shown = between(t, start, start + 0.55);
    if (shown === 0) return '';
    const drift = Math.sin((END - t) * 1.5 + i) * 7 * (1 - ease(between(t, 3.5, END)));
    const thread = ease(between(t, start - 0.1, start + 0.5));
    return `<path d="M${x * 0.42} ${y * 0.42}L${x * (0.42 + 0.38 * thread)} ${y * (0.42 + 0.38 * thread)}" stroke="#7FB0FF" stroke-width="2.5" stroke-linecap="round" stroke-dasharray="0.1 8"/>
      ${place(x, y + drift, { scale: arrive(shown), opacity: Math.min(1, shown * 3) }, player(radius, material, online ? ONLINE : undefined))}`;
  }).join('');
}

/** One moment of the film. */
export function introFrame(t) {
  const [x, y] = CENTER;
  const left = ease(between(t, 0.25, 0.6));
  const right = ease(between(t, 0.6, 0.95));
  const meeting = arrive(between(t, 1.1, 2.1));
  const apart = (1 - meeting) * 110;
  const here = between(t, 0.9, 1.4);
  const linked = between(t, 1.9, 2.3);
  const zoom = 0.93 + 0.07 * ease(between(t, 0, END));
  const extras = ease(between(t, 3.6, 4.3));
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${W}" height="${H}" viewBox="0 0 ${W} ${H}" fill="none">${DEFINITIONS}
    <defs>
      <linearGradient id="sky" x2="0" y2="1"><stop stop-color="#050D2E"/><stop offset="0.55" stop-color="#0D1C55"/><stop offset="1" stop-color="#00071F"/></linearGradient>
      <linearGradient id="beam" x2="0" y2="1"><stop stop-color="#BFD3FF" stop-opacity="0.34"/><stop offset="1" stop-color="#589AFF" stop-opacity="0"/></linearGradient>
      <radialGradient id="flare"><stop stop-color="#DDE8FF" stop-opacity="0.75"/><stop offset="0.3" stop-color="#589AFF" stop-opacity="0.28"/><stop offset="1" stop-color="#589AFF" stop-opacity="0"/></radialGradient>
      <radialGradient id="pitch"><stop stop-color="#2C59E8"/><stop offset="1" stop-color="#12236A"/></radialGradient>
      <filter id="soft"><feGaussianBlur stdDeviation="9"/></filter>
      <clipPath id="overlap"><path d="${BUBBLE}" transform="translate(${-apart} 0)"/></clipPath>
    </defs>
    <rect width="${W}" height="${H}" fill="url(#sky)"/>
    <g transform="translate(270 585) scale(${zoom}) translate(-270 -585)">
      ${stadium(t, (left + right) / 2)}
      ${floodlight(-1, left)}${floodlight(1, right)}
      <circle cx="${x}" cy="${y}" r="330" fill="url(#glow)" opacity="${0.9 * linked}"/>
      <g transform="translate(${x} ${y})">
        ${friends(t)}
        <g transform="scale(${2.1 + 0.12 * Math.sin(linked * Math.PI)})" opacity="${here}">
          <path d="${BUBBLE}" fill="url(#accent)" transform="translate(${-apart} 0)"/>
          <path d="${ANSWER}" fill="#7FB0FF" transform="translate(${apart} 0)"/>
          <g clip-path="url(#overlap)"><path d="${ANSWER}" fill="#fff" transform="translate(${apart} 0)"/></g>
        </g>
        ${extras ? place(-106, 200, { turn: -14, scale: 0.62 * extras, opacity: extras }, controller('accent', '#fff')) : ''}
        ${extras ? place(206, -72, { turn: 12, scale: extras, opacity: extras }, star(26)) : ''}
      </g>
    </g></svg>`;
}
