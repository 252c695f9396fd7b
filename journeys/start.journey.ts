import type { Page } from 'playwright-core';
import { Kinnet, signIn, signInButton, tab } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

const signOutElsewhere = (page: Page) =>
  page.evaluate(() => (globalThis as unknown as { standin: { signOut: () => void } }).standin.signOut());

test('a first start leads through the sign-in to the tabs, and starting again straight to them', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Friends').waitFor();

  await page.reload();
  await tab(page, 'Friends').waitFor();
  expect(await signInButton(page).count()).toBe(0);
});

test('a cancelled sign-in says nothing, a failed one shows an error, and the next one works', async () => {
  const page = await kinnet.open();
  await signInButton(page).click();
  await page.getByTestId('sign-in-cancel').click();
  await signInButton(page).click();
  expect(await page.getByText('We hit a snag').count()).toBe(0);
  await page.getByTestId('sign-in-fail').click();
  await page.getByText('We hit a snag').first().waitFor();
  await signIn(page, 'marlow');
  await tab(page, 'Friends').waitFor();
});

test('a sign-in that was cut short at the next start ends at the sign-in screen', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Friends').waitFor();
  await page.evaluate(() => localStorage.removeItem('standin.player'));
  await page.reload();
  await page.getByTestId('sign-in-cancel').click();
  await signInButton(page).waitFor();
});

test('after a sign-out another player starts afresh, also in a second window', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Friends').waitFor();
  await signOutElsewhere(page);
  await signIn(page, 'marlow');
  await tab(page, 'Friends').waitFor();

  const other = await kinnet.openAs('juno');
  await tab(other, 'Friends').waitFor();
});

test('without a network the app says so, and goes on when it is back', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Friends').waitFor();
  await page.context().setOffline(true);
  await page.getByText('No internet connection').waitFor();
  await page.context().setOffline(false);
  await tab(page, 'Friends').waitFor();
});
