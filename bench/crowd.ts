/**
 * The app with 2,000 friends and 200 presence changes a second, once the list has appeared: how long its thread is
 * busy, its longest task, and while the list scrolls the frames drawn, as a share of those of an empty page in the
 * same browser. The goals: busy less than a third of the time, no task longer than 50 ms, every frame. Rounds begin
 * with a minute, when the order changes most. Whatever else the machine does lengthens tasks, so run it alone.
 * Of the page that `npm start` has built: KINNET_CHROMIUM=$(which chromium) npx tsx bench/crowd.ts
 */
import type { CDPSession, Page } from 'playwright-core';
import { Kinnet, signIn } from '../journeys/kinnet';

const ROUND_MS = 10_000;
const SETTLE_MS = 8000;
const WHEEL_MS = 32;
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

/** How much processor time the page's thread has used so far. */
async function getBusyMs(devTools: CDPSession): Promise<number> {
  const { metrics } = await devTools.send('Performance.getMetrics');
  return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? NaN);
}

const percent = (share: number) => `${Math.round(100 * share)}%`;

async function main() {
  const kinnet = await Kinnet.start({ crowd: true });
  const page = await kinnet.open();
  await page.goto('about:blank');
  const emptyFrames = await countFrames(page);
  await page.goto(kinnet.server.origin);
  await signIn(page, 'juno');
  const fans = page.getByText(/Fan\d{4}/);
  await fans.first().waitFor();
  await page.waitForTimeout(SETTLE_MS);

  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const measure = async (name: string, round: () => Promise<void>) => {
    await page.waitForTimeout(MINUTE_MS - (Date.now() % MINUTE_MS));
    const busyBefore = await getBusyMs(devTools);
    await round();
    const busy = ((await getBusyMs(devTools)) - busyBefore) / ROUND_MS;
    const longest = await getLongestTaskMs(page);
    const tasks = longest > 0 ? `the longest task ${longest.toFixed(0)} ms` : 'no task over 50 ms';
    console.log(`${name}: busy ${percent(busy)} of the time, ${tasks}`);
  };
  await measure('At rest', () => page.waitForTimeout(ROUND_MS));
  await measure('Scrolling', async () => {
    await page.mouse.move(200, 500);
    let isScrolling = true;
    const scroll = async () => {
      while (isScrolling) {
        await page.mouse.wheel(0, 120);
        await page.waitForTimeout(WHEEL_MS);
      }
    };
    const scrolled = scroll();
    const frames = await countFrames(page);
    isScrolling = false;
    await scrolled;
    console.log(`${percent(frames / emptyFrames)} of the frames while scrolling`);
  });
  await kinnet.stop();
}

void main();
