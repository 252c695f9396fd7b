/*
 * Follows the app from its start to the tabs: first and later starts, sign-ins that are cancelled,
 * fail or are cut short, notifications tapped early, and a lost network. Each test opens a fresh
 * page on the Kinnet that they share. Most steps wait for a text or tab to appear, which also
 * keeps the next action from coming too soon.
 */
import {
  Kinnet,
  openSettings,
  pressButton,
  signIn,
  signInButton,
  tab,
  tapNotification,
  waitUntilDrawn,
} from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('a first start leads through sign-in and welcome to the tabs, the next one straight to them', async () => {
  const page = await kinnet.openAs('juno', { stored: {} });
  await waitUntilDrawn(page.getByText('Welcome, JunoMarsh'));
  await pressButton(page, 'Get started');
  await pressButton(page, 'Next');
  await pressButton(page, 'Enable updates');
  await page.getByTestId('push-allow').click();
  await tab(page, 'Friends').waitFor();

  // Registered before the reload, since an init script runs ahead of the page's own scripts at the
  // next navigation. It looks once per frame and notes a hit in the title, so even a screen that
  // showed briefly is found afterwards.
  await page.addInitScript(() => {
    const look = () => {
      // The body may not exist yet when the script first runs.
      if (/Sign in|Get started/.test(document.body?.innerText ?? '')) document.title = 'flashed';
      requestAnimationFrame(look);
    };
    look();
  });
  await page.reload();
  await tab(page, 'Friends').waitFor();
  expect(await page.title()).not.toBe('flashed');
});

test('a tapped notification leads to what it is about, after a sign-in and from any screen', async () => {
  const page = await kinnet.open();
  await signInButton(page).waitFor();
  // Nobody is signed in yet, so the target has to outlast the sign-in that follows.
  await tapNotification(page, { templateId: 'friend_request' });
  await signIn(page, 'juno');
  await page.getByRole('tab', { name: 'Notifications', exact: true, selected: true }).waitFor();

  await tab(page, 'Friends').click();
  await openSettings(page);
  await tapNotification(page, { templateId: 'friend_request' });
  // This click succeeds only if the notification led out of the settings.
  await page.getByText('Sent requests').click();
});

test('a cancelled sign-in says nothing, a failed one shows an error, and the next one works', async () => {
  const page = await kinnet.open({ provokesErrors: true });
  await signInButton(page).click();
  await page.getByTestId('sign-in-cancel').click();
  await signInButton(page).click();
  // Counting does not wait; it looks at the page as it is after the cancelled attempt, before the
  // failing one.
  expect(await page.getByText('We hit a snag').count()).toBe(0);
  await page.getByTestId('sign-in-fail').click();
  await page.getByText('We hit a snag').first().waitFor();
  await signIn(page, 'marlow');
  await tab(page, 'Friends').waitFor();
});

test('a sign-in that was cut short at the next start ends at the sign-in screen', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Friends').waitFor();
  // With the remembered player gone, the reload brings up the sign-in by itself, without a tap on
  // the button.
  await page.evaluate(() => localStorage.removeItem('standin.player'));
  await page.reload();
  await page.getByTestId('sign-in-cancel').click();
  await signInButton(page).waitFor();
});

test('without a network the app says so, and goes on when it is back', async () => {
  const page = await kinnet.openAs('juno', { provokesErrors: true });
  await tab(page, 'Friends').waitFor();
  await page.context().setOffline(true);
  await page.getByText('No internet connection').waitFor();
  // No reload follows: the open page has to recover alone.
  await page.context().setOffline(false);
  await tab(page, 'Friends').waitFor();
});
