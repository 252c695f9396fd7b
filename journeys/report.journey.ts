/*
 * Reports a player three times through the same screens, the second time against a service that
 * fails, and then blocks the player. The page shows the outcome of each attempt, and the server's
 * list of grievances shows what really arrived. The steps build on each other: each attempt has to
 * close its result before the next can start from the friend's name.
 */
import type { Page } from 'playwright-core';
import { TestIdButtons } from '#/ui/testIds';
import { Kinnet } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/**
 * Several elements may carry the same test id, so the last visible one is pressed.
 */
const press = (page: Page, name: keyof typeof TestIdButtons) =>
  page.getByTestId(TestIdButtons[name]).filter({ visible: true }).last().click();

test('a name and a picture are reported, with a failure in between; then the player is blocked', async () => {
  const seen = { 'app-config-js': { coachMarksSeen: ['favourite-friend'] } };
  const page = await kinnet.openAs('juno', {
    provokesErrors: true,
    stored: { onboarding: { isOnboardingCompleted: true }, ...seen },
  });
  const choose = (text: string) => page.getByText(text, { exact: true }).last().click();
  // Starts at the first "Ottoline" on the page, whereas choose takes the last match. The choices
  // are clicked one after another, as each opens the next.
  const report = async (...choices: string[]) => {
    await page.getByText('Ottoline', { exact: true }).first().click();
    await press(page, 'showMoreSheet');
    await press(page, 'reportCTA');
    await choose('Inappropriate content');
    for (const choice of choices) await choose(choice);
    await page.getByRole('button', { name: 'Submit report' }).click();
  };
  await report('Player name', 'Ottoline X');
  await page.getByText('Your report has been received').waitFor();
  await choose('Done');

  const service = '**/graphql';
  // The browser answers this call itself, so the failed report does not reach the server. The
  // route must go before the next attempt.
  await page.route(service, (route) => route.fulfill({ status: 503 }));
  await report('Profile image');
  await page.getByText("We're sorry, an error occurred while sending your report").waitFor();
  await choose('Close');
  await page.unroute(service);

  await report('Profile image');
  await choose('Block player');
  await press(page, 'confirm');
  await page.getByText('Ottoline is now blocked').waitFor();
  await page.getByText('Ottoline', { exact: true }).waitFor({ state: 'detached' });

  const about = { from: 'juno', about: 'otto', category: 'INAPPROPRIATE' };
  // Three submissions leave two entries, and "Profile image" arrives as the subject avatar.
  expect(kinnet.server.world.grievances.all).toEqual([
    { ...about, subject: 'name', contentSource: 'MICROSOFT' },
    { ...about, subject: 'avatar' },
  ]);
});
