import { join } from 'node:path';
import { type Browser, type BrowserContextOptions, chromium, type Locator, type Page } from 'playwright-core';
import { type ServerOptions, type StandinServer, startServer } from '#standin/server/server';
import { sleep } from '#/base/sleep';
import { withDeadline } from '#/base/withDeadline';
import { TestIdContainers, TestIdInputs } from '#/ui/testIds';

const { KINNET_CHROMIUM }: NodeJS.Dict<string> = process.env;
const PAGE_FOLDER = join(__dirname, '../dist/web');

const ON_THIS_MACHINE = /^(https?:\/\/(127\.0\.0\.1|localhost)[:/]|data:|blob:|about:)/;

/** What the browser says of a chat socket that was given up early. */
const SIGNED_OUT_WHILE_CONNECTING = /WebSocket is closed before the connection is established/;

/** The app takes what comes faster in one place for a double tap. */
const LOOK_MS = 550;
/** Costs nothing when all is well, and a busy machine takes its time. */
const LONGEST_WAIT_MS = 90_000;

/** The record of a phone whose person knows the welcome flow. */
export const WELCOMED = { onboarding: { isOnboardingCompleted: true } };

interface PhoneOptions extends BrowserContextOptions {
  /** Records that an earlier start has left, by their key; usually those of a phone that knows the welcome flow. */
  stored?: Record<string, object>;
  /** A journey that makes things fail on purpose: the app rightly logs it. */
  provokesErrors?: boolean;
  /** What has to be there before the page loads. */
  prepare?: (page: Page) => Promise<unknown>;
}

/** The built app in a browser, with a world of its own in which nobody acts by themselves. */
export class Kinnet {
  /** What a browser's console complained of, and requests that left this machine. */
  private readonly complaints: string[] = [];

  private constructor(
    readonly server: StandinServer,
    private readonly browser: Browser,
  ) {}

  static async start(options: Partial<ServerOptions> = {}): Promise<Kinnet> {
    const browser = await chromium.launch({ executablePath: KINNET_CHROMIUM, args: ['--no-sandbox'] });
    const server = await startServer({ port: 0, page: { folder: PAGE_FOLDER }, ...options });
    return new Kinnet(server, browser);
  }

  /** A phone of its own: nothing is remembered from another. */
  async open({ stored = WELCOMED, provokesErrors, prepare, ...options }: PhoneOptions = {}): Promise<Page> {
    const localStorage = Object.entries(stored).map(([name, value]) => ({
      name,
      value: JSON.stringify(value),
    }));
    const context = await this.browser.newContext({
      viewport: { width: 412, height: 860 },
      locale: 'en-US',
      storageState: { cookies: [], origins: [{ origin: this.server.origin, localStorage }] },
      ...options,
    });
    context.setDefaultTimeout(LONGEST_WAIT_MS);
    const page = await context.newPage();
    page.on('pageerror', (error) => this.complaints.push(error.message));
    page.on('console', (message) => {
      if (provokesErrors || !['error', 'warning'].includes(message.type())) return;
      if (SIGNED_OUT_WHILE_CONNECTING.test(message.text())) return;
      this.complaints.push(message.text());
    });
    page.on('request', (request) => {
      if (!ON_THIS_MACHINE.test(request.url())) this.complaints.push(`Outside request: ${request.url()}`);
    });
    lookBeforeClicking(page);
    await prepare?.(page);
    await page.goto(this.server.origin);
    return page;
  }

  /** Opens the app and signs a player in. */
  async openAs(playerId: string, options?: PhoneOptions): Promise<Page> {
    const page = await this.open(options);
    await signIn(page, playerId);
    return page;
  }

  async stop(): Promise<void> {
    await this.browser.close();
    await this.server.close();
    if (this.complaints.length) throw new Error(`The page complained:\n${this.complaints.join('\n')}`);
  }
}

/** People look at what has come up before they press the next thing. The page itself tells when it has drawn that. */
export const look = (page: Page) =>
  page.evaluate(
    (duration) =>
      new Promise<void>((resolve) =>
        requestAnimationFrame(() => setTimeout(() => setTimeout(resolve, duration))),
      ),
    LOOK_MS,
  );

/** Every click on a locator goes through its frame; those of `page.mouse` stay as fast as they are. */
function lookBeforeClicking(page: Page): void {
  const frame = page.mainFrame();
  const click = frame.click.bind(frame);
  let looking = Promise.resolve();
  frame.click = async (selector, options) => {
    await looking;
    await click(selector, options);
    // A click may lead to another page.
    if (!options?.trial) looking = look(page).catch(() => undefined);
  };
}

/**
 * Two taps on one place, or on that of another target, whatever stands there by the second one. They carry the time at
 * which the finger made them, however late a busy machine delivers them.
 */
export async function tapTwice(target: Locator, pauseMs = 150, second = target): Promise<void> {
  const page = target.page();
  // What slides in has arrived, and the finger has rested.
  await target.click({ trial: true });
  const places = [(await target.boundingBox())!, (await second.boundingBox())!];
  const devTools = await page.context().newCDPSession(page);
  const start = Date.now();
  const sent: Promise<unknown>[] = [];
  for (const [index, { x, y, width, height }] of places.entries()) {
    if (index) await page.waitForTimeout(pauseMs);
    const finger = { x: x + width / 2, y: y + height / 2, button: 'left', clickCount: 1 } as const;
    const timestamp = (start + index * pauseMs) / 1000;
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      sent.push(devTools.send('Input.dispatchMouseEvent', { type, timestamp, ...finger }));
  }
  await Promise.all(sent);
  await devTools.detach();
  await look(page);
}

/** Keeps calls from the server until the returned function is called. */
export async function holdCalls(page: Page, url: RegExp): Promise<() => void> {
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(url, (route) => held.then(() => route.continue()));
  return release;
}

/** For what no locator can wait for, such as the server's side of a press. */
export async function waitUntil(isSo: () => boolean | Promise<boolean>): Promise<void> {
  // Made before the first pause, while the stack still holds the line that waits.
  const tooLate = new Error(`Waited in vain for ${LONGEST_WAIT_MS} ms`);
  Error.captureStackTrace(tooLate, waitUntil);
  let isWaiting = true;
  const keepAsking = async () => {
    while (isWaiting && !(await isSo())) await sleep(50);
  };
  await withDeadline(keepAsking(), LONGEST_WAIT_MS, () => tooLate).finally(() => (isWaiting = false));
}

export async function signIn(page: Page, playerId: string): Promise<void> {
  await signInButton(page).click();
  await page.getByTestId(`sign-in-${playerId}`).click();
}

export const signInButton = (page: Page) => page.getByRole('button', { name: 'Sign in', exact: true });
export const pressButton = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).click();
export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

declare const standin: { openPush: (message: Record<string, string>) => void; signOut: () => void };

/** As from the phone's list of notifications. */
export const tapNotification = (page: Page, message: Record<string, string>) =>
  page.evaluate((tapped) => standin.openPush(tapped), message);

/** Ends the sign-in from outside the app. */
export const signOutElsewhere = (page: Page) => page.evaluate(() => standin.signOut());

/** From the Friends tab. */
export async function openSettings(page: Page): Promise<void> {
  await page
    .getByTestId(/tab_account$/)
    .first()
    .click();
  await page.getByText('Settings', { exact: true }).click();
}

/** In an open chat. */
export const bubble = (page: Page, text: string) =>
  page.getByTestId(TestIdContainers.chatMessageBubble).filter({ has: page.getByText(text, { exact: true }) });

/** In an open chat. */
export async function write(page: Page, text: string): Promise<void> {
  await page.getByTestId(TestIdInputs.chat).fill(text);
  await page.getByRole('button', { name: 'Send message' }).click();
}

/** Waits until a screenshot shows the text: letters in its colour, and something else around them. */
export const waitUntilDrawn = (text: Locator) =>
  waitUntil(async () => {
    const share = await measureLetters(text);
    return share > 0.02 && share < 0.5;
  });

/** The share of a text's place on the screen that has the text's own colour. */
async function measureLetters(text: Locator): Promise<number> {
  const png = (await text.screenshot()).toString('base64');
  return text.evaluate((element, source) => {
    const picture = new Image();
    picture.src = source;
    return picture.decode().then(() => {
      const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!;
      context.drawImage(picture, 0, 0);
      const { data } = context.getImageData(0, 0, picture.width, picture.height);
      const color = getComputedStyle(element).color.match(/\d+/g)!.slice(0, 3).map(Number);
      let letters = 0;
      for (let at = 0; at < data.length; at += 4)
        if (color.every((channel, index) => data[at + index] === channel)) letters += 1;
      return letters / (picture.width * picture.height);
    });
  }, `data:image/png;base64,${png}`);
}
