/*
 * Browser tests of the tools for developers, which are reached by buttons before the sign-in and
 * through the drawer after it. The first changes the stored address of the service, signs in there
 * and clears it again. The second switches a feature on, restarts the app and then reads its log.
 */
import type { Page } from 'playwright-core';
import { TestIdTabs } from '#/ui/testIds';
import { Kinnet, signIn, signInButton, tab, WELCOMED } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => {
  kinnet = await Kinnet.start({ secureDoor: true });
});
afterAll(() => kinnet.stop());

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const openDrawer = (page: Page) => page.getByTestId(TestIdTabs.account).first().click();

test('the app is pointed at a developer service and back', async () => {
  const { host } = new URL(kinnet.server.origin);
  // The stored address and port are not those of the server, so a sign-in that works shows that
  // the new address has been taken up.
  const config = {
    loggedOnLastSession: false,
    devServiceUrl: '127.0.0.1:1/default/a-profile-with-a-long-name',
    httpsPort: '1',
  };
  const stored = { ...WELCOMED, 'app-config': config };
  const page = await kinnet.open({ ignoreHTTPSErrors: true, provokesErrors: true, stored });
  const address = page.getByPlaceholder('Devservice url');
  const reload = () => press(page, 'Persist settings and reload app');

  await press(page, 'Config');
  // Text without the form of an address is refused with a message, and the dialogue stays usable
  // for the next try.
  await address.fill('nowhere');
  await reload();
  await page.getByText('Not an address of a devservice').waitFor();

  await page.getByRole('switch', { name: 'Use Devservice' }).click();
  // The spaces around the address must do no harm.
  await address.fill(` ${host}/default/marlow `);
  await reload();
  await signInButton(page).click();
  await tab(page, 'Friends').waitFor();
  // The port stored at the start belonged to the old address, so it must not outlive the change.
  expect(await page.evaluate(() => localStorage.getItem('app-config'))).not.toContain('httpsPort');

  await openDrawer(page);
  await press(page, 'Config');
  await press(page, 'Clear Persisted DevService Config');
  // Here the player is chosen by a button again, and it is juno and not the marlow of the address.
  await page.getByTestId('sign-in-juno').click();
  await tab(page, 'Friends').waitFor();
});

test('a feature switched on is there after the restart, and the log tells what happened since', async () => {
  const page = await kinnet.open();
  await press(page, 'Feature Toggles');
  await page.getByRole('switch', { name: 'Rudo' }).click();
  await press(page, 'Save and restart');
  await signIn(page, 'juno');
  // The feature was switched on before anyone signed in, and its tab must be there for the user
  // who comes after the restart.
  await tab(page, 'Rudo').waitFor();

  await openDrawer(page);
  await press(page, 'Logs');
  await page.getByText('Session created').waitFor();
  await press(page, 'X');
  await page.getByText('Session created').waitFor({ state: 'detached' });
});
