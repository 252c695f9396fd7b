/**
 * How long a person waits for the sign-in screen after the first opening of the page, and for their friends after a
 * later one, with a small world and with 2,000 friends: medians, on a processor as it is and slowed down. Beside them an
 * almost empty app on the same libraries, which no work of ours can undercut. Each start waits for an idle machine. In
 * brackets: for how long the page's thread had the processor by then.
 * Of the page that `npm start` has built: KINNET_CHROMIUM=$(which chromium) npx tsx bench/starts.ts
 */
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { Kinnet, signIn } from '../journeys/kinnet';
import { waitForIdleMachine } from './idleMachine';
import { followPageThread } from './pageThread';

const STARTS = 7;
const SETTLE_MS = 500;
const SLOWDOWNS = [1, 4, 6];
const EMPTY_APP = join(__dirname, 'emptyApp');
const EMPTY_PAGE = join(__dirname, '../dist/emptyApp');

const SIGN_IN = '[data-testid$="btn_sign-in"]';
/** A friend whose presence is known. */
const FRIEND = '[data-testid*="id/online_"]';
const TEXT = '[data-testid="text"]';

declare global {
  var shownAt: Promise<number>;
}

/** Notes when the first frame with the element has been drawn. */
const watchFor = (selector: string) => (page: Page) =>
  page.addInitScript((wanted) => {
    // Costs much only where somebody listens, as the bench does.
    console.debug = () => undefined;
    window.shownAt = new Promise((resolve) => {
      const observer = new MutationObserver(() => {
        if (!document.querySelector(wanted)) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
      });
      observer.observe(document, { childList: true, subtree: true });
    });
  }, selector);

async function slowDown(page: Page, rate: number): Promise<void> {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate });
}

interface Start {
  shownMs: number;
  processorMs: number;
}

const median = (values: number[]): string => values.sort((a, b) => a - b)[values.length >> 1]!.toFixed(0);
const summarise = (starts: Start[]): string =>
  `${median(starts.map(({ shownMs }) => shownMs))} (${median(starts.map(({ processorMs }) => processorMs))})`;

/** Called before the page is loaded; what it hands back waits for the frame that is watched for. */
async function beginStart(page: Page, rate: number): Promise<() => Promise<Start>> {
  await waitForIdleMachine();
  await slowDown(page, rate);
  const readThread = await followPageThread(page);
  return async () => {
    const shownMs = await page.evaluate(() => window.shownAt);
    const { processorMs } = await readThread();
    // A slowed page keeps the machine busy.
    await slowDown(page, 1);
    return { shownMs, processorMs };
  };
}

/** Each start is that of a browser that has never seen the page. */
async function measureFirst(kinnet: Kinnet, selector: string, rate: number): Promise<string> {
  const starts: Start[] = [];
  while (starts.length < STARTS) {
    let finish: Awaited<ReturnType<typeof beginStart>> | undefined;
    const prepare = async (page: Page) => {
      await watchFor(selector)(page);
      finish = await beginStart(page, rate);
    };
    const page = await kinnet.open({ prepare });
    if (finish) starts.push(await finish());
    await page.context().close();
  }
  return summarise(starts);
}

/** Starts of a browser that has the page's files. */
async function measureLater(page: Page, rate: number): Promise<string> {
  const { origin } = new URL(page.url());
  const starts: Start[] = [];
  while (starts.length < STARTS) {
    await page.goto('about:blank');
    const finish = await beginStart(page, rate);
    await page.goto(origin, { waitUntil: 'commit' });
    starts.push(await finish());
    await page.waitForTimeout(SETTLE_MS);
  }
  return summarise(starts);
}

async function measureFriends(crowd: boolean): Promise<string[]> {
  const kinnet = await Kinnet.start({ crowd });
  const page = await kinnet.open({ prepare: watchFor(FRIEND) });
  await signIn(page, 'juno');
  await page.evaluate(() => window.shownAt);
  await page.waitForTimeout(2000);
  const times: string[] = [];
  for (const rate of SLOWDOWNS) times.push(await measureLater(page, rate));
  await kinnet.stop();
  return times;
}

async function measureEmpty(): Promise<{ first: string[]; later: string[] }> {
  execFileSync('npx', ['expo', 'export', '--platform', 'web', '--output-dir', EMPTY_PAGE], {
    cwd: EMPTY_APP,
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
    stdio: 'ignore',
  });
  const kinnet = await Kinnet.start({ page: { folder: EMPTY_PAGE } });
  const page = await kinnet.open({ prepare: watchFor(TEXT) });
  const first: string[] = [];
  const later: string[] = [];
  for (const rate of SLOWDOWNS) {
    first.push(await measureFirst(kinnet, TEXT, rate));
    later.push(await measureLater(page, rate));
  }
  await kinnet.stop();
  return { first, later };
}

async function main() {
  const print = (name: string, times: string[]) =>
    console.log(`${name.padEnd(42)}${times.map((time) => time.padStart(14)).join('')}`);
  print(
    'Milliseconds on a processor slowed down',
    SLOWDOWNS.map((rate) => `${rate}x`),
  );
  const empty = await measureEmpty();
  const kinnet = await Kinnet.start();
  const signInShown: string[] = [];
  for (const rate of SLOWDOWNS) signInShown.push(await measureFirst(kinnet, SIGN_IN, rate));
  await kinnet.stop();
  print('Sign-in screen, first start', signInShown);
  print('  an almost empty app', empty.first);
  print('Friends, later start', await measureFriends(false));
  print('Friends, later start, 2,000 friends', await measureFriends(true));
  print('  an almost empty app', empty.later);
}

void main();
