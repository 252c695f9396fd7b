import type { Locator, Page } from 'playwright-core';
import { TestIdButtons, TestIdContainers, TestIdInputs, TestIdTabs, TestIdToasts } from '#/ui/testIds';
import { bubble, Kinnet, signInButton, tab, tapNotification } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

const button = (page: Page, name: keyof typeof TestIdButtons) =>
  page.getByTestId(TestIdButtons[name]).filter({ visible: true });

/** What people's fingers do when a phone seems slow. */
const PAUSES_MS = [150, 400];

/** Two taps on one place, or on that of another target, whatever stands there by the second one. */
async function tapTwice(page: Page, target: Locator, pauseMs: number, second = target): Promise<void> {
  await target.waitFor();
  // What slides in has arrived, and the finger has rested.
  await page.waitForTimeout(600);
  const [from, to] = [(await target.boundingBox())!, (await second.boundingBox())!];
  const tap = ({ x, y, width, height }: typeof from) => page.mouse.click(x + width / 2, y + height / 2);
  const first = tap(from);
  await page.waitForTimeout(pauseMs);
  await Promise.all([first, tap(to)]);
  await page.waitForTimeout(600);
}

test('a double tap answers one friend request, not the next one too', async () => {
  const { social } = kinnet.server.world;
  const askers = ['marlow', 'sable', 'otto', 'kestrel', 'mochi', 'bram'];
  for (const asker of askers) social.sendRequest(asker, 'yuzu');
  const page = await kinnet.openAs('yuzu');
  await tab(page, 'Notifications').waitFor();
  const left: number[] = [];
  for (const [name, reducedMotion] of [
    ['acceptCTA', 'no-preference'],
    ['declineCTA', 'reduce'],
  ] as const) {
    await page.emulateMedia({ reducedMotion });
    await page.reload();
    await tab(page, 'Notifications').click();
    await page.getByText('Friend requests', { exact: true }).click();
    for (const pause of PAUSES_MS) {
      await tapTwice(page, button(page, name).first(), pause);
      left.push(await button(page, name).count());
    }
  }
  expect(left).toEqual([5, 4, 3, 2]);
  await tapTwice(page, button(page, 'acceptCTA').first(), 350, button(page, 'declineCTA').first());
  expect(await button(page, 'declineCTA').count()).toBe(1);
});

test('a double tap on "Add friend" leaves the request sent', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Find Friends').click();
  await page.getByTestId(TestIdInputs.playerSearch).fill('yuzusoda');
  await page.getByTestId(TestIdInputs.playerSearch).press('Enter');
  for (const pause of PAUSES_MS) {
    await tapTwice(page, button(page, 'addFriendCTA').first(), pause);
    await button(page, 'cancelRequestCTA').first().click();
  }
});

test('who takes a favourite back at once is offered no notifications about them', async () => {
  const page = await kinnet.openAs('marlow');
  await page.route(/CreateFavoriteFriend$/, (route) => setTimeout(() => void route.continue(), 1000));
  await page.getByText('Ottoline', { exact: true }).first().click();
  const takenBack = page.waitForResponse(/UnfavoriteFriend$/);
  for (let taps = 0; taps < 2; taps++) await button(page, 'toggleFavoriteFriend').click();
  await takenBack;
  await page.waitForTimeout(500);
  expect(await page.getByTestId(TestIdToasts.element).count()).toBe(0);
});

test("a double tap on the more sheet's way back returns to the card", async () => {
  const page = await kinnet.openAs('juno');
  await page.getByText('Ottoline', { exact: true }).first().click();
  // The hint about favourites takes the first touch.
  await button(page, 'toggleFavoriteFriend').click();
  for (const pause of PAUSES_MS) {
    await button(page, 'showMoreSheet').click();
    await tapTwice(page, page.getByRole('button', { name: 'Previous page' }).last(), pause);
    await button(page, 'toggleFavoriteFriend').waitFor();
  }
});

test('a double tap on "Sign in" signs nobody in yet', async () => {
  const page = await kinnet.open();
  await tapTwice(page, signInButton(page), 150);
  await page.getByTestId('player-chooser').waitFor();
});

test('a double tap in the welcome flow turns one page', async () => {
  const page = await kinnet.openAs('juno', { stored: {} });
  await tapTwice(page, page.getByRole('button', { name: 'Get started' }), 400);
  await tapTwice(page, page.getByRole('button', { name: 'Next' }), 150);
  await page.getByRole('button', { name: 'Enable updates' }).waitFor();
  expect(await page.getByTestId('push-allow').count()).toBe(0);
});

test('a double tap on the own picture opens the account', async () => {
  const page = await kinnet.openAs('juno');
  for (const pause of PAUSES_MS) {
    await tapTwice(page, page.getByTestId(TestIdTabs.account), pause);
    await page.getByText('Settings', { exact: true }).click({ trial: true });
    await page.mouse.click(400, 400);
    await page.getByRole('tab', { name: 'Friends', exact: true }).click();
  }
});

test('a double tap on a quick message says it once, also to somebody to whom there is nothing else to say', async () => {
  const page = await kinnet.openAs('juno');
  await tapNotification(page, { templateId: 'chat_message', 'extra.senderPlayerId': 'yuzu' });
  const replies = page.getByTestId(TestIdContainers.chatQmTray);
  await tapTwice(page, replies.getByRole('button', { name: 'Hey there!' }), 300);
  await bubble(page, 'Hey there!').first().waitFor();
  expect(await bubble(page, 'Hey there!').count()).toBe(1);
});

test('a double tap on "Send message" sends it, and opens nothing in its place', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Inbox').click();
  await page.getByTestId(/chat-list-item-row_tavi/).click();
  await page.getByTestId(TestIdInputs.chat).fill('On my way');
  await tapTwice(page, page.getByRole('button', { name: 'Send message' }), 200);
  await page.getByTestId(TestIdContainers.chatList).getByText('On my way', { exact: true }).waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
});
