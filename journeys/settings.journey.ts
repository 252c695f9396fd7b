/*
 * Checks the settings screen and what hangs on it: the language, signing out and the developer
 * pages, and besides these the mirrored layout of a right-to-left language. The tests share one
 * started Kinnet but open separate pages. Calls are held back and taps doubled where the moment in
 * between is what matters.
 */
import { TestIdButtons } from '#/ui/testIds';
import {
  holdCalls,
  Kinnet,
  look,
  openSettings,
  signInButton,
  tab,
  tapNotification,
  tapTwice,
} from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('Deutsch is chosen and kept, whatever the device speaks; nobody goes on writing while it is on its way', async () => {
  const page = await kinnet.openAs('juno');
  // Must be in place before Deutsch is chosen, or the calls could be through before Escape is
  // pressed.
  const release = await holdCalls(page, /de-de/);
  await openSettings(page);
  await page.getByText('Languages', { exact: true }).click();
  await page.getByText('Deutsch', { exact: true }).click();
  await page.keyboard.press('Escape');
  await look(page);
  // Escape was pressed while the language was still held back, and the list has to be there all
  // the same.
  expect(await page.getByText('Select a language', { exact: true }).isVisible()).toBe(true);
  release();
  await tab(page, 'Posteingang').waitFor();
  // After a reload the German tab name can only come from a choice that was kept.
  await page.reload();
  await tab(page, 'Posteingang').waitFor();
});

test('Arabic is mirrored', async () => {
  const page = await kinnet.open({ locale: 'ar-SA' });
  await page.getByRole('button', { name: 'تسجيل الدخول', exact: true }).click();
  await page.getByTestId('sign-in-juno').click();
  const left = async (name: string) => (await tab(page, name).boundingBox())?.x;
  // Mirrored, the friends tab lies to the right of the notifications. A tab without a box fails
  // the test: Infinity cannot be exceeded, and undefined is no number.
  expect(await left('الأصدقاء')).toBeGreaterThan((await left('الإشعارات')) ?? Infinity);
});

test('signing out is asked once, also of an impatient finger; the back key closes only the question, a notification leads away from it', async () => {
  const page = await kinnet.openAs('marlow');
  await openSettings(page);
  const question = page.getByText('Are you sure you want to sign out?');
  const signOut = page.getByRole('button', { name: 'Sign out', exact: true });
  await tapTwice(signOut);
  // Waiting demands a single match, so two questions from the double tap would fail here.
  await question.waitFor();
  await page.keyboard.press('Escape');
  await question.waitFor({ state: 'detached' });

  await signOut.click();
  await question.waitFor();
  await tapNotification(page, { templateId: 'chat_message', 'extra.senderPlayerId': 'otto' });
  await question.waitFor({ state: 'detached' });
  // The notification led to another screen; going back brings the settings and their button again.
  await page.getByTestId(TestIdButtons.goBack).last().click();

  await signOut.click();
  await question.waitFor();
  // The open question has a "Sign out" button of its own, and the last one is meant.
  await signOut.last().click();
  await signInButton(page).waitFor();
});

test('developer mode leads to the catalogue of the kit; a broken page offers a fresh start', async () => {
  const page = await kinnet.openAs('juno', { provokesErrors: true });
  await openSettings(page);
  await page.getByText('Enable Developer mode').click();
  await page.getByText('[DEV] Go to DevGuide').click();
  await page.getByText('Errors', { exact: true }).click();
  await page.getByText('Trigger an error').click();
  await page.getByText('Something went wrong').waitFor();
  await page.getByRole('button', { name: 'Try again' }).click();
  await tab(page, 'Friends').waitFor();
});
