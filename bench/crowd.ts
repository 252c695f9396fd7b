/**
 * The app with 2,000 friends and 200 presence changes a second, once the list has appeared, on a processor as it is and
 * slowed 4 times: the share of the time in which the page can't answer since its thread is busy, its longest task, and
 * the frames drawn while the list scrolls, as a share of those of an empty page. The goals, on the slowed one: busy
 * less than 20 % of the time at rest and 60 % while scrolling, no task over 100 ms. Rounds begin with a minute, when the
 * order changes most, above all amid the list, and wait for one at which the machine is idle. Busy time is that on the
 * wall, and behind it the processor's alone.
 * Of the page that `npm start` has built: KINNET_CHROMIUM=$(which chromium) npx tsx bench/crowd.ts
 */
import type { CDPSession, Page } from 'playwright-core';
import { Kinnet, signIn } from '../journeys/kinnet';
import { isMachineIdle, SAMPLE_MS } from './idleMachine';
import { followPageThread } from './pageThread';

const SLOWDOWNS = [1, 4];
const ROUND_MS = 10_000;
const SETTLE_MS = 8000;
/** Points a second: almost two screens. */
const SCROLL_SPEED = 1500;
const FINGER_DOWN_Y = 700;
const SWIPE_LENGTH = 500;
const FRAME_MS = 16;
const MINUTE_MS = 60_000;

/** How many frames the page draws in a round. */
const countFrames = (page: Page) =>
  page.evaluate(async (duration) => {
    const start = performance.now();
    let frames = 0;
    for (; performance.now() - start < duration; frames++) await new Promise(requestAnimationFrame);
    return frames;
  }, ROUND_MS);

/** The longest task of the latest round, when one took more than 50 ms. */
const getLongestTaskMs = (page: Page) =>
  page.evaluate(async (duration) => {
    const start = performance.now() - duration;
    let longest = 0;
    new PerformanceObserver((list) => {
      const tasks = list.getEntries().filter(({ startTime }) => startTime >= start);
      longest = Math.max(longest, ...tasks.map((task) => task.duration));
    }).observe({ type: 'longtask', buffered: true });
    await new Promise((resolve) => setTimeout(resolve, 100));
    return longest;
  }, ROUND_MS);

async function waitForIdleMinute(): Promise<void> {
  do {
    const untilNext = MINUTE_MS - ((Date.now() + SAMPLE_MS) % MINUTE_MS);
    await new Promise((resolve) => setTimeout(resolve, untilNext));
  } while (!(await isMachineIdle()));
}

/** Drags the list up again and again for a round, as fast on a slow page as on a quick one; gives the frames drawn. */
async function scroll(page: Page, devTools: CDPSession): Promise<number> {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  let isScrolling = true;
  const swipe = async () => {
    while (isScrolling) {
      const start = performance.now();
      await touch('touchStart', { x: 200, y: FINGER_DOWN_Y });
      for (let way = 0; way < SWIPE_LENGTH; await page.waitForTimeout(FRAME_MS)) {
        way = Math.min(SWIPE_LENGTH, ((performance.now() - start) * SCROLL_SPEED) / 1000);
        await touch('touchMove', { x: 200, y: FINGER_DOWN_Y - way });
      }
      await touch('touchEnd');
    }
  };
  const swipes = swipe();
  const frames = await countFrames(page);
  isScrolling = false;
  await swipes;
  return frames;
}

const percent = (share: number) => `${Math.round(100 * share)} %`;

async function main() {
  const kinnet = await Kinnet.start({ crowd: true });
  const page = await kinnet.open({ hasTouch: true });
  await page.goto('about:blank');
  const emptyFrames = await countFrames(page);
  await page.goto(kinnet.server.origin);
  await signIn(page, 'juno');
  await page
    .getByText(/Fan\d{4}/)
    .first()
    .waitFor();
  await page.waitForTimeout(SETTLE_MS);

  const devTools = await page.context().newCDPSession(page);
  const readThread = await followPageThread(page);
  const slowDown = (rate: number) => devTools.send('Emulation.setCPUThrottlingRate', { rate });
  const measure = async (rate: number, name: string, runRound: () => Promise<number | void>) => {
    await waitForIdleMinute();
    await slowDown(rate);
    const before = await readThread();
    const frames = await runRound();
    const now = await readThread();
    const busy = percent((now.wallMs - before.wallMs) / ROUND_MS);
    const processor = percent((now.processorMs - before.processorMs) / ROUND_MS);
    const longest = await getLongestTaskMs(page);
    // A slowed page keeps the machine busy.
    await slowDown(1);
    const tasks = longest > 0 ? `longest task ${longest.toFixed(0)} ms` : 'no task over 50 ms';
    const drawn = frames ? `, ${percent(frames / emptyFrames)} of the frames` : '';
    console.log(`${rate}x, ${name}: busy ${busy} of the time (processor ${processor}), ${tasks}${drawn}`);
  };
  const rest = () => page.waitForTimeout(ROUND_MS);
  for (const rate of SLOWDOWNS) await measure(rate, 'at rest', rest);
  for (const rate of SLOWDOWNS) {
    await measure(rate, 'scrolling', () => scroll(page, devTools));
    await measure(rate, 'at rest amid the list', rest);
  }
  await kinnet.stop();
}

void main();
