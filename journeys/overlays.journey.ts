/*
 * Drives the sheets, hints and toasts that lie over a screen, by mouse and keyboard, and checks
 * what closes and what stays beneath. The star stands for an open friend card, so its coming and
 * going tells whether the card did. Clicks on locators wait for the look that follows the click
 * before them, whereas page.mouse does not, so a test that needs things settled first calls look
 * itself.
 */
import type { Locator, Page } from 'playwright-core';
import { TestIdCoachMarks, TestIdTabs } from '#/ui/testIds';
import { Kinnet, look, pressButton, tab, tapTwice, waitUntil } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

const FRIEND = 'kestrel_9';
const star = (page: Page) => page.getByTestId(/btn_toggle-favorite-friend$/);
const hint = (page: Page) => page.getByText('Prioritize your favorite friends');

/**
 * Needs the friends list on the screen, and returns once the star of the new card is visible.
 */
async function openCard(page: Page) {
  // The last one may still be sliding away.
  await star(page).waitFor({ state: 'detached' });
  await page.getByText(FRIEND).first().click();
  await star(page).waitFor();
}

test('a hint in a sheet takes one touch: beside its target it only closes, and it never comes back', async () => {
  const page = await kinnet.openAs('juno');
  await openCard(page);
  await hint(page).waitFor();
  await look(page);
  // Beside the sheet, where a tap would close it.
  await page.mouse.click(200, 20);
  await hint(page).waitFor({ state: 'detached' });
  // Asked at once, without waiting: the same click must not have closed the sheet along with the
  // hint.
  expect(await star(page).isVisible()).toBe(true);

  await page.keyboard.press('Escape');
  await star(page).waitFor({ state: 'detached' });
  await openCard(page);
  // Gives the hint the time to come up again, since the count does not wait.
  await look(page);
  expect(await hint(page).count()).toBe(0);
});

test('a hint points at its target, also when its screen is still sliding in', async () => {
  const page = await kinnet.openAs('yuzu');
  await tab(page, 'Inbox').click();
  const arrow = page.getByTestId(TestIdCoachMarks.tooltipArrow);
  await arrow.waitFor();
  const button = page.getByRole('button', { name: 'New chat' });
  // The screen has come to rest.
  await look(page);
  await (await button.elementHandle()).waitForElementState('stable');
  // The horizontal centre: a box at x 100 that is 40 wide gives 120. Arrow and button may lie less
  // than 2 pixels apart.
  const middle = async (target: Locator) => {
    const { x, width } = (await target.boundingBox())!;
    return x + width / 2;
  };
  expect(Math.abs((await middle(arrow)) - (await middle(button)))).toBeLessThan(2);
});

test("the hint's target acts at once, a toast leads further, and a second sheet leads back to the first", async () => {
  // The clock has to be in place before the page loads, so that the app's timers run on it.
  const page = await kinnet.openAs('juno', { prepare: ({ clock }) => clock.install() });
  await openCard(page);
  await hint(page).waitFor();
  await star(page).click();
  // The hint has told what favourites are good for; the next one is told by the toast.
  await page.getByText('Added to Favorites').waitFor();
  await hint(page).waitFor({ state: 'detached' });
  await pressButton(page, 'Remove from Favorites');
  // look counts on the page's own timers, which stand still once the clock is paused, so it must
  // be over before that.
  await look(page);
  // A toast leaves after four seconds, which are long over on a busy machine.
  await page.clock.pauseAt(Date.now() + 60_000);
  await pressButton(page, 'Add to Favorites');
  const toast = page.getByText('Get notified about your favorites');
  // Time now moves only in steps of 100 ms, so the toast is noticed soon after it appears, however
  // slow the machine.
  await waitUntil(async () => {
    await page.clock.runFor(100);
    return toast.isVisible();
  });
  // Lets the toast settle, yet uses up little of its four seconds, so it is still there for the
  // click.
  await page.clock.runFor(600);
  const { x, y } = (await toast.boundingBox())!;
  await page.mouse.click(x, y);
  await page.clock.resume();
  await toast.waitFor({ state: 'detached' });
  await page.getByText('Enable notifications').waitFor();
  await page.keyboard.press('Escape');
  await openCard(page);

  await page.getByTestId(/btn_show-more-sheet$/).click();
  await page.getByTestId(/btn_remove-as-friend$/).click();
  await page.getByTestId(/btn_cancel$/).click();
  // The question must be gone before the way back from the sheet beneath it is pressed.
  await page.getByTestId(/btn_cancel$/).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Previous page' }).click();
  await star(page).waitFor();
});

test('a sheet survives an impatient second tap, and closes by a tap beside it or a swipe down', async () => {
  const page = await kinnet.openAs('juno');
  const sort = page.getByTestId(/btn_header$/).first();
  const option = page.getByTestId(/sort-option_/).first();
  await tapTwice(sort);
  await option.waitFor();
  await look(page);
  await page.mouse.click(200, 20);
  await option.waitFor({ state: 'detached' });

  await sort.click();
  await option.waitFor();
  await look(page);
  const top = (await option.boundingBox())?.y ?? 0;
  // The drag starts 80 pixels above the first option and ends 300 below it: with the option at
  // 500, from 420 to 800. The steps make it a movement instead of a jump.
  await page.mouse.move(200, top - 80);
  await page.mouse.down();
  await page.mouse.move(200, top + 300, { steps: 10 });
  await page.mouse.up();
  await option.waitFor({ state: 'detached' });
});

test('one step back leaves a card that has hardly begun to open', async () => {
  const page = await kinnet.openAs('juno');
  await page.getByText(FRIEND).first().waitFor();
  // Measured once beforehand, because the mouse then clicks without the checks that would delay a
  // locator.
  const { x, y } = (await page.getByText(FRIEND).first().boundingBox())!;
  for (const pause of [10, 30]) {
    await page.mouse.click(x, y);
    await page.waitForTimeout(pause);
    await page.keyboard.press('Escape');
    // A card that went on opening in spite of the key would show by now. Without this pause, the
    // star might be missing merely because it had not come yet.
    await look(page);
    await star(page).waitFor({ state: 'detached' });
  }
});

test("the keyboard's focus goes into a sheet and back to what opened it", async () => {
  const page = await kinnet.openAs('juno');
  const opener = page.getByTestId(/btn_header$/).first();
  const hasFocus = (target: Locator) => target.evaluate((element) => element === document.activeElement);
  // press focuses the button before it sends the key, so this is where the focus has to return.
  await opener.press('Enter');
  const option = page.getByRole('radio').first();
  await option.waitFor();
  await look(page);
  await page.keyboard.press('Tab');
  expect(await hasFocus(option)).toBe(true);
  await page.keyboard.press('Escape');
  await option.waitFor({ state: 'detached' });
  expect(await hasFocus(opener)).toBe(true);
});

test('the back key closes a question over the account, then the account', async () => {
  const page = await kinnet.openAs('juno');
  await page.getByTestId(TestIdTabs.account).first().click();
  await page.getByRole('button', { name: 'Give feedback' }).click();
  const cancel = page.getByRole('button', { name: 'Cancel' });
  await cancel.waitFor();
  await page.keyboard.press('Escape');
  await cancel.waitFor({ state: 'detached' });
  const settings = page.getByText('Settings', { exact: true });
  await settings.click({ trial: true });
  await page.keyboard.press('Escape');
  // The click gets through only when the account no longer covers the list.
  await page.getByText('kestrel_9', { exact: true }).click();
});
