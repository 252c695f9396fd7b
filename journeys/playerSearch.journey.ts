/*
 * Searches for players, sends and withdraws a friend request, and moves between the sub-tabs of
 * the notifications. Requests are checked or planted directly in the server's world, which the
 * tests share, while the page is used as a person would.
 */
import { TestIdButtons, TestIdInputs, TestIdScreens } from '#/ui/testIds';
import { Kinnet, look, tab, waitUntil } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('a stranger is found by name, asked to be friends, and asked no more', async () => {
  const page = await kinnet.openAs('juno');
  const { social } = kinnet.server.world;
  await tab(page, 'Find Friends').click();
  const field = page.getByTestId(TestIdInputs.playerSearch);
  await field.fill('nobody at all');
  await field.press('Enter');
  await page.getByText('No players were found with that ID').waitFor();

  await field.fill('yuzusoda');
  await field.press('Enter');
  await page.getByTestId(TestIdButtons.addFriendCTA).click();
  await page.getByText('Friend request sent').waitFor();

  await tab(page, 'Notifications').click();
  await page.getByText('Friend requests', { exact: true }).click();
  await page.getByText('Sent requests').click();
  const request = page.getByTestId(/yuzu_friend-invite-row/);
  // The page may show the request before the server has it, so the withdrawal waits for the
  // server's side.
  await waitUntil(() => social.list('yuzu', 'received').has('juno'));
  await request.getByTestId(TestIdButtons.cancelRequestCTA).click();
  await request.waitFor({ state: 'detached' });
});

test('a search that failed finds the player by itself once the server is well', async () => {
  const page = await kinnet.openAs('juno', { provokesErrors: true });
  await page.route(/SearchPlayers$/, (route) => route.abort());
  await tab(page, 'Find Friends').click();
  const field = page.getByTestId(TestIdInputs.playerSearch);
  await field.fill('yuzusoda');
  await field.press('Enter');
  await page.getByText('Something went wrong').waitFor();
  // Nothing is pressed after this, so the player can appear only if the app repeats the search
  // itself.
  await page.unroute(/SearchPlayers$/);
  await page.getByText('YuzuSoda', { exact: true }).waitFor();
});

test('another sub-tab is read from its beginning', async () => {
  for (const asker of ['yuzu', 'ines', 'saffi', 'dario', 'pip', 'halla'])
    kinnet.server.world.social.sendRequest(asker, 'juno');
  // Six requests on a screen only 400 pixels high give the list something to scroll.
  const page = await kinnet.openAs('juno', { viewport: { width: 412, height: 400 } });
  await tab(page, 'Notifications').click();
  await page.getByRole('link', { name: 'kestrel nine' }).waitFor();
  const scrolled = () => page.getByTestId(TestIdScreens.notifications).evaluate(({ scrollTop }) => scrollTop);
  // The wheel turns whatever lies under the pointer, so the pointer goes there first.
  await page.mouse.move(200, 250);
  await page.mouse.wheel(0, 100);
  // The wheel call returns before the page has scrolled. Without a position above 0, the final
  // check for 0 would prove nothing.
  await waitUntil(async () => (await scrolled()) > 0);
  await look(page);
  await page.getByText('Friend requests', { exact: true }).click();
  await page.getByText('Sent requests').waitFor();
  expect(await scrolled()).toBe(0);
});
