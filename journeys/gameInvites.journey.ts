/*
 * Browser tests of invites to a game, from the badge on the Notifications tab to the open invite
 * and its end. Invites are sent in the server's world, and the page has to count, show and drop
 * them. The badge counts what has not been seen, so opening one invite and opening the list lower
 * it differently.
 */
import type { Page } from 'playwright-core';
import { TestIdButtons } from '#/ui/testIds';
import { Kinnet, tab, tapNotification } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

const button = (page: Page, name: keyof typeof TestIdButtons) =>
  page.getByTestId(TestIdButtons[name]).filter({ visible: true });
const goBack = (page: Page) => page.getByTestId(TestIdButtons.goBack).last().click();
/** Of the Notifications tab. */
const badge = (page: Page, count: number) =>
  tab(page, 'Notifications').getByText(String(count), { exact: true });

test('an invite counts until it is seen, and leaves the list when it is dismissed', async () => {
  const { gameInvites } = kinnet.server.world;
  const juno = await kinnet.openAs('juno');
  // One invite and two friend requests have been waiting.
  await badge(juno, 3).waitFor();
  // A new invite while the app is open raises the badge from 3 to 4 without a reload.
  gameInvites.send('marlow', 'juno', 'party');
  await badge(juno, 4).waitFor();

  await tab(juno, 'Notifications').click();
  await juno.getByText('Marlow_77 invited you to a party').click();
  await juno.getByText('Party Invite').waitFor();
  await button(juno, 'gameInviteReject').click();
  await juno.getByText('Invite dismissed').waitFor();
  await juno.getByText('Marlow_77 invited you to a party').waitFor({ state: 'detached' });
  // Only the one that was opened has been seen.
  await badge(juno, 3).waitFor();
  // The dismissal has to reach the server too, and the other invites must stay as they were.
  expect(gameInvites.received('juno').map(({ from }) => from)).toEqual(['kestrel', 'sable']);

  // Who has seen the list has seen the invites in it.
  await juno.getByText('Friend requests', { exact: true }).click();
  // The invite that was left no longer counts, and the two friend requests remain.
  await badge(juno, 2).waitFor();
});

test('an open invite says when it is over', async () => {
  const { gameInvites, presence } = kinnet.server.world;
  // An hour that passes at once outlasts every call.
  const page = await kinnet.openAs('otto', { prepare: ({ clock }) => clock.install(), provokesErrors: true });
  await badge(page, 1).waitFor();
  await tapNotification(page, { templateId: 'game_invite', 'extra.senderPlayerId': 'marlow' });
  const hourPasses = () => page.clock.fastForward('01:00:00');
  const senderLeaves = () => Promise.resolve(presence.leave('marlow'));
  // Two ways for an invite to end: its time runs out, or its sender goes offline. The departure
  // comes last because marlow does not return in this test.
  for (const end of [hourPasses, senderLeaves]) {
    // The time is taken from the page, whose clock is an hour ahead after the first round. By the
    // server's clock the second invite would be old from the start.
    gameInvites.send('marlow', 'otto', 'party', await page.evaluate(() => Date.now()));
    await button(page, 'gameInviteReject').click();
    await page.getByText('Party Invite').waitFor();
    await end();
    await page.getByText('Expired').last().waitFor();
    // An invite that is over can no longer be answered, so the button has to go as well.
    await button(page, 'gameInviteReject').waitFor({ state: 'detached' });
    await goBack(page);
  }
  // The name of the sender still leads to their card when the invite has expired.
  await page.getByRole('link', { name: 'Marlow_77' }).click();
  await button(page, 'toggleFavoriteFriend').waitFor();
});
