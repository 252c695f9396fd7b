/*
 * Browser tests of the sheet from which GIFs are chosen in a chat: its spinner, and its behaviour
 * around the keyboard. Both open it through openPicker, with the feature switched on in the stored
 * settings.
 */
import type { Page } from 'playwright-core';
import { MobileDynamicTestId, TestIdImages, TestIdInputs, TestIdSheets } from '#/ui/testIds';
import { holdCalls, Kinnet, look, tab, waitUntil, WELCOMED } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/**
 * The hint for the chat is marked as seen, so that it does not lie over the buttons.
 */
const stored = {
  ...WELCOMED,
  'app-config-js': { enabledFeatures: ['gif'], coachMarksSeen: ['start-chatting'] },
};

async function openPicker(page: Page): Promise<void> {
  await tab(page, 'Inbox').click();
  await page.getByTestId(MobileDynamicTestId.chatListItemRow('otto')).click();
  await page.getByRole('button', { name: 'Open GIF picker' }).click();
  await look(page);
}

test('a spinner keeps turning, also for people who want less motion', async () => {
  const page = await kinnet.openAs('juno', { stored, reducedMotion: 'reduce' });
  // The answer is never released, so the spinner stays for the whole test.
  await holdCalls(page, /trending/);
  await openPicker(page);
  const spinner = page.getByTestId(TestIdSheets.gifPicker).getByTestId(TestIdImages.spinner);
  await spinner.waitFor();
  // Longer than its first turn.
  await look(page);
  // The turn is written in the style attribute. If it differs later, the spinner is still turning
  // after its first round.
  const first = await spinner.getAttribute('style');
  await waitUntil(async () => (await spinner.getAttribute('style')) !== first);
  await page.context().close();
});

test('the keyboard stays when it shrinks the window, and leaves when the sheet is dragged down', async () => {
  const page = await kinnet.openAs('juno', { stored, hasTouch: true });
  await openPicker(page);
  const field = page.getByTestId(TestIdInputs.gifSearch);
  const hasFocus = () => field.evaluate((it) => it === document.activeElement);
  // The distance of the sheet from the top of the window: the smaller it is, the higher the sheet
  // has risen.
  const top = async () => (await page.getByTestId(TestIdSheets.gifPicker).boundingBox())!.y;
  await field.tap();
  await waitUntil(async () => (await top()) < 120);
  await look(page);
  // A keyboard on a phone takes its space from the window in the same way. The field must not lose
  // the focus by it.
  await page.setViewportSize({ width: 412, height: 540 });
  await waitUntil(async () => (await top()) < 90);
  await look(page);
  expect(await hasFocus()).toBe(true);

  // With a finger: a mouse takes the focus by its press alone.
  const devTools = await page.context().newCDPSession(page);
  // The finger goes down 14 pixels above the top edge that was measured.
  const handle = (await top()) - 14;
  // Way 0 puts the finger down, and ten moves of 10 pixels follow up to 100. The finger is never
  // lifted, so the drag itself has to take the focus away.
  for (let way = 0; way <= 100; way += 10) {
    const touchPoints = [{ x: 200, y: handle + way }];
    await devTools.send('Input.dispatchTouchEvent', { type: way ? 'touchMove' : 'touchStart', touchPoints });
  }
  await waitUntil(async () => !(await hasFocus()));
});
