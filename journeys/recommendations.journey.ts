/*
 * Walks through friend recommendations in a browser page while a server started for this file
 * answers. Both tests share that one Kinnet, and each opens a page of its own as juno. The first
 * one acts in the page and then looks at the server's world and at the telemetry it received; the
 * second follows a card to a mutual friend. Cards are found by player id.
 */
import type { Page } from 'playwright-core';
import { MobileDynamicTestId, TestIdButtons } from '#/ui/testIds';
import { Kinnet, tab, waitUntil } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/** The one in front: the tab behind the full list shows the first players, too. */
const card = (page: Page, playerId: string) =>
  page.getByTestId(MobileDynamicTestId.friendRecommendationRow(`ORVEL|${playerId}|ORVEL`)).last();

test('a recommended player is asked to be friends, another one is not shown again', async () => {
  const { social, acquaintances } = kinnet.server.world;
  const page = await kinnet.openAs('juno');
  await tab(page, 'Find Friends').click();
  await page.getByText('View all').click();

  await card(page, 'saffi').getByTestId(TestIdButtons.addFriendCTA).click();
  await card(page, 'saffi').getByText('Friend request sent').waitFor();
  await card(page, 'dario').getByTestId(TestIdButtons.dismissFriendReco).click();
  await card(page, 'dario').waitFor({ state: 'detached' });
  // A request is looked up under its receiver and keyed by its sender. Tags are texts, hence '3';
  // further tags may be present.
  expect(social.list('saffi', 'received').get('juno')?.tags).toMatchObject({
    invite_surface: 'friend-recommendations',
    mf_count: '3',
  });
  // The card's disappearance proves only what the page does, so the server's own list is polled as
  // well.
  await waitUntil(() => !acquaintances.recommendations('juno').includes('dario'));

  // Who was asked leaves the list once the person comes back to it.
  await page.getByTestId(TestIdButtons.goBack).last().click();
  await card(page, 'saffi').waitFor({ state: 'detached' });

  // What is waiting to be reported goes out with the page.
  await page.goto('about:blank');
  // Filters anew at each call, because reports still arrive while the wait below polls.
  const seenOn = () =>
    kinnet.server.reports.telemetry
      .filter(({ msg_id, status }) => msg_id === 'friend_recos' && status === 'impression')
      .map(({ pg_id }) => pg_id);
  await waitUntil(() => seenOn().length >= 3);
  // The order is the route taken: the tab, the full list over it, and the tab again after going
  // back.
  expect(seenOn()).toEqual(['tab_discover', 'overlay_friend_recos', 'tab_discover']);
});

test("a recommended player's card tells why, and leads to the friends whom both know", async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Find Friends').click();
  // Without a position the click would land in the middle of the card.
  await card(page, 'ines').click({ position: { x: 20, y: 20 } });
  await page.getByText('Also plays').waitFor();
  await page.getByText('Scrimmo 26').last().waitFor();
  await page.getByRole('link', { name: '3 mutual friends' }).last().click();
  await page.getByText('Ottoline', { exact: true }).last().click();
  await page.getByTestId(TestIdButtons.toggleFavoriteFriend).waitFor();
});
