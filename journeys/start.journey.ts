import type { Page } from 'playwright-core';
import { Kinnet, openSettings, signIn, signInButton, tab, tapNotification, waitUntilDrawn } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

declare const standin: { signOut: () => void };

const signOutElsewhere = (page: Page) => page.evaluate(() => standin.signOut());
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test('a first start leads through sign-in and welcome to the tabs, the next one straight to them', async () => {
  const page = await kinnet.openAs('juno', { stored: {} });
  await waitUntilDrawn(page.getByText('Welcome, JunoMarsh'));
  await press(page, 'Get started');
  await press(page, 'Next');
  await press(page, 'Enable updates');
  await page.getByTestId('push-allow').click();
  await tab(page, 'Friends').waitFor();

  await page.addInitScript(() => {
    const look = () => {
      if (/Sign in|Get started/.test(document.body?.innerText ?? '')) document.title = 'flashed';
      requestAnimationFrame(look);
    };
    look();
  });
  await page.reload();
  await tab(page, 'Friends').waitFor();
  expect(await page.title()).not.toBe('flashed');
});

test('who wants no notifications is welcomed once all the same, whoever signs in next', async () => {
  const page = await kinnet.openAs('juno', { stored: {} });
  await press(page, 'Get started');
  await press(page, 'Next');
  await press(page, 'Maybe later');
  await tab(page, 'Friends').waitFor();
  await signOutElsewhere(page);
  await signIn(page, 'marlow');
  await tab(page, 'Friends').waitFor();
});

test('a tapped notification leads to what it is about, after a sign-in and from any screen', async () => {
  const page = await kinnet.open();
  await signInButton(page).waitFor();
  await tapNotification(page, { templateId: 'friend_request' });
  await signIn(page, 'juno');
  await page.getByRole('tab', { name: 'Notifications', exact: true, selected: true }).waitFor();

  await tab(page, 'Friends').click();
  await openSettings(page);
  await tapNotification(page, { templateId: 'friend_request' });
  await page.getByText('Sent requests').click();
});

test('a cancelled sign-in says nothing, a failed one shows an error, and the next one works', async () => {
  const page = await kinnet.open({ provokesErrors: true });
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
  // Seen only over a presence session of Marlow's own.
  await page.getByText('Playing Veldra 26').waitFor();

  const other = await kinnet.openAs('juno');
  await tab(other, 'Friends').waitFor();
});

test('what a player did is reported as theirs when the next one signs in', async () => {
  const page = await kinnet.open();
  await Promise.all([page.waitForResponse('**/fetchPushNotification'), signIn(page, 'juno')]);
  await tab(page, 'Friends').waitFor();
  await signOutElsewhere(page);
  const [report] = await Promise.all([page.waitForRequest('**/veskEvents'), signIn(page, 'marlow')]);
  const { events } = report.postDataJSON() as { events: { core: { en: string; pid: string } }[] };
  expect(new Set(events.map(({ core }) => `${core.en} ${core.pid}`))).toEqual(
    new Set(['page_view juno-orvel', 'settings juno-orvel']),
  );
});

test('who signs in while the last player was still coming online is online as themselves', async () => {
  const page = await kinnet.open();
  const create = '**/CreatePresenceSession';
  await page.route(create, (route) => setTimeout(() => void route.continue(), 1500), { times: 1 });
  const [created] = await Promise.all([page.waitForRequest(create), signIn(page, 'juno')]);
  await signOutElsewhere(page);
  await created.response();
  await signIn(page, 'marlow');
  await page.getByText('Playing Veldra 26').waitFor();
});

test('without a network the app says so, and goes on when it is back', async () => {
  const page = await kinnet.openAs('juno', { provokesErrors: true });
  await tab(page, 'Friends').waitFor();
  await page.context().setOffline(true);
  await page.getByText('No internet connection').waitFor();
  await page.context().setOffline(false);
  await tab(page, 'Friends').waitFor();
});
