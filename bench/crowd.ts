/**
 * The app with 2,000 friends and 200 presence changes a second, once the list has appeared: how long its thread is
 * busy, its longest task, and the frames drawn as a share of those of an empty page in the same browser; at rest and
 * while the list scrolls. The goals: busy less than a third of the time, no task longer than 50 ms, every frame.
 * npm run build:web && KINNET_CHROMIUM=$(which chromium) npx tsx bench/crowd.ts
 */
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { startServer } from '#standin/server/server';

const ROUND_MS = 10_000;
const SETTLE_MS = 8000;

/** Draws for a while; gives the number of frames. */
const countFrames = (page: Page) =>
  page.evaluate(async (duration) => {
    const start = performance.now();
    let frames = 0;
    for (; performance.now() - start < duration; frames++) await new Promise(requestAnimationFrame);
    return frames;
  }, ROUND_MS);

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  args: { name?: string };
  /** Processor time in microseconds: what else the machine does doesn't count. */
  tdur?: number;
}

/** The tasks of the page's thread, in milliseconds. */
function getTasks(trace: Buffer): number[] {
  const { traceEvents } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] };
  const threads = traceEvents.filter(
    ({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain',
  );
  return traceEvents
    .filter(({ name, pid, tid }) => name === 'RunTask' && threads.some((t) => t.pid === pid && t.tid === tid))
    .map(({ tdur = 0 }) => tdur / 1000);
}

const { KINNET_CHROMIUM = 'chromium' }: NodeJS.Dict<string> = process.env;

async function main() {
  const server = await startServer({
    port: 0,
    page: { folder: join(__dirname, '../dist/web') },
    crowd: true,
  });
  const browser = await chromium.launch({ executablePath: KINNET_CHROMIUM, args: ['--no-sandbox'] });
  const page = await browser.newPage({ viewport: { width: 412, height: 860 }, locale: 'en-US' });
  const emptyFrames = await countFrames(page);

  const welcomed = JSON.stringify({ isOnboardingCompleted: true });
  await page.addInitScript((record) => localStorage.setItem('onboarding', record), welcomed);
  await page.goto(server.origin);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByTestId('sign-in-juno').click();
  await page
    .getByText(/Fan\d{4}/)
    .first()
    .waitFor();
  await page.waitForTimeout(SETTLE_MS);

  const measure = async (name: string) => {
    await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline'] });
    const frames = await countFrames(page);
    const tasks = getTasks(await browser.stopTracing());
    const busy = tasks.reduce((sum, task) => sum + task, 0) / ROUND_MS;
    const percent = (share: number) => `${Math.round(100 * share)}%`;
    console.log(
      `${name}: busy ${percent(busy)} of the time, the longest task ${Math.max(...tasks).toFixed(0)} ms,`,
      `${percent(frames / emptyFrames)} of the frames`,
    );
  };
  await measure('At rest');
  await page.mouse.move(200, 500);
  const wheel = setInterval(() => void page.mouse.wheel(0, 120), 32);
  await measure('Scrolling');
  clearInterval(wheel);
  await browser.close();
  await server.close();
}

void main();
