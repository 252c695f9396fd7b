/**
 * The app with 2,000 friends and 200 presence changes a second, as shares of the frames that the same browser
 * draws on an empty page in the same run: at rest, and while the list scrolls.
 * npm run build:web && KINNET_CHROMIUM=$(which chromium) npx tsx bench/crowd.ts
 */
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { startServer } from '#standin/server/server';

const ROUND_MS = 5000;
const SETTLE_MS = 8000;

/** Draws for a while; gives the number of frames and the longest wait for one. */
const watchFrames = (page: Page) =>
  page.evaluate(
    (duration) =>
      new Promise<{ frames: number; longestMs: number }>((resolve) => {
        const start = performance.now();
        let last = start;
        let frames = 0;
        let longestMs = 0;
        const draw = (now: number) => {
          frames++;
          longestMs = Math.max(longestMs, now - last);
          last = now;
          if (now - start < duration) requestAnimationFrame(draw);
          else resolve({ frames, longestMs });
        };
        requestAnimationFrame(draw);
      }),
    ROUND_MS,
  );

const { KINNET_CHROMIUM = 'chromium' }: NodeJS.Dict<string> = process.env;

async function main() {
  const server = await startServer({
    port: 0,
    page: { folder: join(__dirname, '../dist/web') },
    crowd: true,
  });
  const browser = await chromium.launch({
    executablePath: KINNET_CHROMIUM,
    args: ['--no-sandbox'],
  });
  const page = await browser.newPage({ viewport: { width: 412, height: 860 } });
  const empty = await watchFrames(page);

  await page.addInitScript(() => localStorage.setItem('standin.player', 'juno'));
  await page.goto(server.origin);
  await page.getByText('Marlow77').first().waitFor();
  await page.waitForTimeout(SETTLE_MS);
  const atRest = await watchFrames(page);

  await page.mouse.move(200, 500);
  const wheel = setInterval(() => void page.mouse.wheel(0, 120), 32);
  const scrolling = await watchFrames(page);
  clearInterval(wheel);

  for (const [name, { frames, longestMs }] of Object.entries({ atRest, scrolling })) {
    const share = (frames / empty.frames).toFixed(2);
    console.log(`${name}: ${share} of an empty page's frames, the longest after ${longestMs.toFixed(0)} ms`);
  }
  await browser.close();
  await server.close();
}

void main();
