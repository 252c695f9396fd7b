/*
 * Browser tests of the players found through other platforms, and of the help for someone who
 * misses their friends there. The first narrows the list by platform and by name, accepts a player
 * and checks the result on the page and in the server's world. The second follows the link from
 * the hint to the suggested players.
 */
import type { Page } from 'playwright-core';
import { TEST_ID_PREFIX, TestIdButtons, TestIdContainers, TestIdInputs } from '#/ui/testIds';
import { Kinnet, waitUntil } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

const row = (page: Page, name: string) =>
  page.getByTestId(TestIdContainers.firstPartyFriendRow).filter({ hasText: name });
const chip = (page: Page, platform: string) => page.getByTestId(`${TEST_ID_PREFIX}chip_platform_${platform}`);

test('console friends are found by platform and by name, and become friends here', async () => {
  const page = await kinnet.openAs('juno');
  await page.getByText('More friends found (6)').click();
  await chip(page, 'XBOX').click();
  await row(page, 'RookieRook').waitFor();
  await row(page, 'saffi_moon').waitFor({ state: 'detached' });

  // A search looks everywhere. After it, the platform counts again.
  const search = page.getByTestId(TestIdInputs.playerSearch).last();
  await search.fill('north_p');
  await row(page, 'NorthPaw').getByTestId(TestIdButtons.acceptCTA).click();
  await row(page, 'NorthPaw').waitFor({ state: 'detached' });
  // A row that is gone shows only what the page believes, so the friendship is also awaited on the
  // server.
  await waitUntil(() => kinnet.server.world.social.areFriends('juno', 'north'));
  await search.fill('');
  await row(page, 'RookieRook').waitFor();
  // The count does not wait, so RookieRook is awaited first as a sign that the list is back.
  expect(await row(page, 'saffi_moon').count()).toBe(0);

  await page.getByTestId(TestIdButtons.goBack).last().click();
  // One fewer than the 6 at the start, since NorthPaw is a friend now.
  await page.getByText('More friends found (5)').click();
  await row(page, 'saffi_moon').waitFor();
});

test('who has no console friends learns where they are', async () => {
  const page = await kinnet.openAs('otto');
  await page.getByText('Don’t see all your friends?').click();
  await page.getByText('Where are my in-game friends?').waitFor();
  await page.getByRole('button', { name: 'Find friends', exact: true }).click();
  await page.getByText('Players you may know').waitFor();
});
