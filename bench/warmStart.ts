/**
 * How long a signed-in person waits for the tabs after opening the page, the median of many starts. The goal is a
 * second. Beside it, the same browser's time to fetch and run the script alone: what no work of ours can undercut.
 * npm run build:web && KINNET_CHROMIUM=$(which chromium) npx tsx bench/warmStart.ts
 */
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { startServer } from '#standin/server/server';

const STARTS = 11;
const { KINNET_CHROMIUM = 'chromium' }: NodeJS.Dict<string> = process.env;

const median = (values: number[]): string => values.sort((a, b) => a - b)[values.length >> 1]!.toFixed(0);

async function main() {
  const server = await startServer({ port: 0, page: { folder: join(__dirname, '../dist/web') } });
  const browser = await chromium.launch({ executablePath: KINNET_CHROMIUM, args: ['--no-sandbox'] });
  const page = await browser.newPage({ viewport: { width: 412, height: 860 }, locale: 'en-US' });
  const friendsTab = page.getByRole('tab', { name: 'Friends', exact: true });
  await page.addInitScript(() => localStorage.setItem('onboarding', '{"isOnboardingCompleted":true}'));
  await page.goto(server.origin);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByTestId('sign-in-juno').click();
  await friendsTab.waitFor();

  const tabs: number[] = [];
  const script: number[] = [];
  for (let start = 0; start < STARTS; start++) {
    await page.reload({ waitUntil: 'commit' });
    await friendsTab.waitFor();
    tabs.push(await page.evaluate(() => performance.now()));
    script.push(
      await page.evaluate(() => {
        const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
        return navigation!.domContentLoadedEventStart;
      }),
    );
  }
  console.log(`Tabs after ${median(tabs)} ms, the script alone ${median(script)} ms`);
  await browser.close();
  await server.close();
}

void main();
