/*
 * Browser tests of the friends list: its counts, its order and its way back to the top. Players
 * come and go in the server's world, and the open page has to follow by itself.
 */
import { MobileDynamicTestId, TestIdButtons } from '#/ui/testIds';
import { Kinnet, tab, waitUntil } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('the friends list follows who comes and goes, in the order chosen last', async () => {
  const juno = await kinnet.openAs('juno');
  const count = (title: string, expected: number) =>
    juno
      .getByTestId(MobileDynamicTestId.friendsSectionCount(title))
      .filter({ hasText: String(expected) })
      .waitFor();
  await count('Online', 5);
  // Marlow was one of the five, so the count falls to 4.
  kinnet.server.world.presence.leave('marlow');
  await count('Online', 4);
  kinnet.server.world.presence.play('zoe', { device: 'PS5', productId: 'vel6' });
  // The test id names the section as well as the player, so zoe has to stand among those online
  // and not just anywhere in the list.
  await juno
    .getByTestId(/online_ORVEL\|zoe/)
    .getByText('Playing Veldra 26')
    .waitFor();

  await juno.getByTestId(TestIdButtons.headerButton).click();
  await juno.getByText('Favorites', { exact: true }).click();
  await count('Favorites', 2);
  // The order is chosen only once, so after the reload it has to come from what was kept.
  await juno.reload();
  await count('Favorites', 2);
});

test('a second press on the Friends tab scrolls the list back up', async () => {
  // A low window, so that the list is longer than the screen and can scroll.
  const juno = await kinnet.openAs('juno', { viewport: { width: 412, height: 500 } });
  const title = juno.getByTestId(MobileDynamicTestId.friendSection('Online'));
  await title.hover();
  // The title counts as visible while its top edge lies below the top of the window.
  const isVisible = async () => (await title.boundingBox())!.y > 0;
  await juno.mouse.wheel(0, 1000);
  await waitUntil(async () => !(await isVisible()));
  await tab(juno, 'Friends').click();
  await waitUntil(isVisible);
});
