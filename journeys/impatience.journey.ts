/*
 * Acts out hurried and heavy fingers, such as double taps, a quick change of mind and a long
 * press, and checks what they leave behind. The tests share one Kinnet and so one server world,
 * where requests and messages left by one test remain for the next, while each opens a phone of
 * its own. tapTwice measures its places before the first tap, so the second hits whatever has come
 * up there. What the pages complained of is thrown at the end, by stop.
 */
import type { Page } from 'playwright-core';
import { TestIdButtons, TestIdContainers, TestIdInputs, TestIdTabs, TestIdToasts } from '#/ui/testIds';
import {
  bubble,
  holdCalls,
  Kinnet,
  look,
  signInButton,
  tab,
  tapNotification,
  tapTwice,
  waitUntil,
} from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/**
 * Buttons that are in the page but not visible are left out, so first and nth number just those
 * that can be seen.
 */
const button = (page: Page, name: keyof typeof TestIdButtons) =>
  page.getByTestId(TestIdButtons[name]).filter({ visible: true });

/** What people's fingers do when a phone seems slow. */
const PAUSES_MS = [150, 400];

test('a double tap answers one friend request, not the next one too', async () => {
  const { social } = kinnet.server.world;
  const askers = ['marlow', 'sable', 'otto', 'kestrel', 'mochi', 'bram'];
  for (const asker of askers) social.sendRequest(asker, 'yuzu');
  const page = await kinnet.openAs('yuzu');
  await tab(page, 'Notifications').waitFor();
  // Exactly this many requests must be left: no button at index count, one at count - 1, and the
  // same number on the server. For 5 that means none at index 5 and one at index 4. The count must
  // be at least 1, since nth(-1) would stand for the last button.
  const waitForRequests = async (count: number) => {
    await button(page, 'acceptCTA').nth(count).waitFor({ state: 'detached' });
    await button(page, 'acceptCTA')
      .nth(count - 1)
      .waitFor();
    await waitUntil(() => social.list('yuzu', 'received').size === count);
  };
  // Six askers become 5 and 4 by accepting, then 3 and 2 by declining. The mixed pair of taps
  // takes one more, which leaves one for the last check to find.
  let left = askers.length;
  for (const [name, reducedMotion] of [
    ['acceptCTA', 'no-preference'],
    ['declineCTA', 'reduce'],
  ] as const) {
    // Set before the reload, so that the app starts up with it.
    await page.emulateMedia({ reducedMotion });
    await page.reload();
    await tab(page, 'Notifications').click();
    await page.getByText('Friend requests', { exact: true }).click();
    for (const pause of PAUSES_MS) {
      await tapTwice(button(page, name).first(), pause);
      await waitForRequests((left -= 1));
    }
  }
  // The second finger lands where the first row's decline button was, even if the next request has
  // moved up there by then. Just one of the two that are left may go.
  await tapTwice(button(page, 'acceptCTA').first(), 350, button(page, 'declineCTA').first());
  await waitForRequests(1);
});

test('a double tap on "Add friend" leaves the request sent', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Find Friends').click();
  await page.getByTestId(TestIdInputs.playerSearch).fill('yuzusoda');
  await page.getByTestId(TestIdInputs.playerSearch).press('Enter');
  for (const pause of PAUSES_MS) {
    await tapTwice(button(page, 'addFriendCTA').first(), pause);
    // There to be pressed only if the second tap has not withdrawn the request. It also brings the
    // add button back for the next pause.
    await button(page, 'cancelRequestCTA').first().click();
  }
});

test('who takes a favourite back at once is offered no notifications about them', async () => {
  const page = await kinnet.openAs('marlow');
  // With the answer held back, both taps fall before the server has confirmed the favourite.
  const answer = await holdCalls(page, /CreateFavoriteFriend$/);
  await page.getByText('Ottoline', { exact: true }).first().click();
  // Listened for before the taps, so that a quick answer cannot be missed.
  const takenBack = page.waitForResponse(/UnfavoriteFriend$/);
  for (let taps = 0; taps < 2; taps++) await button(page, 'toggleFavoriteFriend').click();
  answer();
  await takenBack;
  // The count below does not wait, so a toast first gets the time to come up.
  await look(page);
  expect(await page.getByTestId(TestIdToasts.element).count()).toBe(0);
});

test("a double tap on the more sheet's way back returns to the card", async () => {
  const page = await kinnet.openAs('juno');
  await page.getByText('Ottoline', { exact: true }).first().click();
  // The hint about favourites takes the first touch.
  await button(page, 'toggleFavoriteFriend').click();
  for (const pause of PAUSES_MS) {
    await button(page, 'showMoreSheet').click();
    await tapTwice(page.getByRole('button', { name: 'Previous page' }).last(), pause);
    // The way back has led to the card and no further, and the next round needs it open.
    await button(page, 'toggleFavoriteFriend').waitFor();
  }
});

test('a double tap on "Sign in" signs nobody in yet', async () => {
  const page = await kinnet.open();
  await tapTwice(signInButton(page), 150);
  await page.getByTestId('player-chooser').waitFor();
});

test('a double tap in the welcome flow turns one page', async () => {
  // Without a stored record the phone is new to the app, and the welcome flow comes up.
  const page = await kinnet.openAs('juno', { stored: {} });
  await tapTwice(page.getByRole('button', { name: 'Get started' }), 400);
  await tapTwice(page.getByRole('button', { name: 'Next' }), 150);
  await page.getByRole('button', { name: 'Enable updates' }).waitFor();
  expect(await page.getByTestId('push-allow').count()).toBe(0);
});

test('a double tap on the own picture opens the account', async () => {
  const page = await kinnet.openAs('juno');
  for (const pause of PAUSES_MS) {
    await tapTwice(page.getByTestId(TestIdTabs.account), pause);
    // A trial presses nothing, but it waits until the entry is at rest and nothing covers it.
    await page.getByText('Settings', { exact: true }).click({ trial: true });
    await page.mouse.click(400, 400);
    await page.getByRole('tab', { name: 'Friends', exact: true }).click();
  }
});

test('a double tap on a quick message says it once, also to somebody to whom there is nothing else to say', async () => {
  const page = await kinnet.openAs('juno');
  await tapNotification(page, { templateId: 'chat_message', 'extra.senderPlayerId': 'yuzu' });
  const replies = page.getByTestId(TestIdContainers.chatQmTray);
  await tapTwice(replies.getByRole('button', { name: 'Hey there!' }), 300);
  await bubble(page, 'Hey there!').first().waitFor();
  expect(await bubble(page, 'Hey there!').count()).toBe(1);
});

test('a double tap on "Send message" sends it, and opens nothing in its place', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Inbox').click();
  await page.getByTestId(/chat-list-item-row_tavi/).click();
  await page.getByTestId(TestIdInputs.chat).fill('On my way');
  await tapTwice(page.getByRole('button', { name: 'Send message' }), 200);
  await page.getByTestId(TestIdContainers.chatList).getByText('On my way', { exact: true }).waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('a press on a tab leads there, however long the finger stays', async () => {
  const page = await kinnet.openAs('juno');
  // The mouse button stays down for 700 ms before it is let go.
  await tab(page, 'Inbox').click({ delay: 700 });
  await page.getByRole('tab', { name: 'Inbox', selected: true }).waitFor();
});
