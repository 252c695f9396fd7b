/*
 * One browser test that stores developer-service settings before the app starts and expects it to
 * run as marlow without a sign-in on screen.
 */
import { MobileDynamicTestId } from '#/ui/testIds';
import { Kinnet, tab, WELCOMED } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => {
  kinnet = await Kinnet.start({ secureDoor: true });
});
afterAll(() => kinnet.stop());

test('in developer-service mode the app plays as the profile in the address', async () => {
  const { host, port } = new URL(kinnet.server.origin);
  // The player is the last part of the address. The HTTPS port is the one after the server's own,
  // so 5000 would give '5001', stored as text.
  const config = {
    loggedOnLastSession: true,
    useDevService: true,
    devServiceUrl: `${host}/default/marlow`,
    httpsPort: String(Number(port) + 1),
  };
  const page = await kinnet.open({
    ignoreHTTPSErrors: true,
    stored: { ...WELCOMED, 'app-config': config },
  });
  await tab(page, 'Friends').waitFor();
  await page.locator('img[src*="/avatars/marlow.png"]').first().waitFor({ state: 'attached' });
  await tab(page, 'Inbox').click();
  await page.getByTestId(MobileDynamicTestId.chatListItemRow('juno')).waitFor();
});
