/**
 * How long a signed-in person waits for the tabs and for their friends after opening the page, the median of many
 * starts. The goal is a second. Beside it, the same browser's time to fetch and run the script alone: what no work of
 * ours can undercut.
 * Of the page that `npm start` has built: KINNET_CHROMIUM=$(which chromium) npx tsx bench/warmStart.ts
 */
import { Kinnet, tab } from '../journeys/kinnet';

const STARTS = 11;

const median = (values: number[]): string => values.sort((a, b) => a - b)[values.length >> 1]!.toFixed(0);

async function main() {
  const kinnet = await Kinnet.start();
  const page = await kinnet.openAs('juno');
  const friendsTab = tab(page, 'Friends');
  await friendsTab.waitFor();

  const tabs: number[] = [];
  const friends: number[] = [];
  const script: number[] = [];
  for (let start = 0; start < STARTS; start++) {
    await page.reload({ waitUntil: 'commit' });
    await friendsTab.waitFor();
    tabs.push(await page.evaluate(() => performance.now()));
    await page.getByText('Marlow77').waitFor();
    friends.push(await page.evaluate(() => performance.now()));
    script.push(
      await page.evaluate(() => {
        const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
        return navigation!.domContentLoadedEventStart;
      }),
    );
  }
  console.log(
    `Tabs after ${median(tabs)} ms, friends after ${median(friends)} ms, the script alone ${median(script)} ms`,
  );
  await kinnet.stop();
}

void main();
