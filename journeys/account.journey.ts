/*
 * Browser tests of what a player changes about their own account: a push setting, a picture and a
 * theme. One Kinnet runs from before the first test until after the last, and each test opens its
 * own pages on it. A change is made on screen and then read back by another way: after a reload,
 * or on the page of a friend.
 */
import type { Page } from 'playwright-core';
import { drawAvatar } from '#standin/server/pictures/avatar';
import { toPng } from '#standin/server/pictures/toPng';
import { TestIdButtons, TestIdTabs } from '#/ui/testIds';
import { Kinnet, openSettings, signIn, tab, tapTwice, WELCOMED } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

const openAccount = (page: Page) => page.getByTestId(TestIdTabs.account).first().click();

/** As when the person had another app in front meanwhile. */
const returnToApp = (page: Page) =>
  page.evaluate(() => {
    // Listeners see the page go away before it comes back, and 'visible' stays as the last value.
    for (const state of ['hidden', 'visible']) {
      // The property is set on the document itself. Without configurable it could not be defined a
      // second time, and the step to 'visible' would throw.
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });

test('a push setting is kept for its user, over a restart and another user', async () => {
  const page = await kinnet.openAs('juno');
  const gameInvites = page.getByRole('switch', { name: 'Game invites' });
  // Looks for a switch that already has the wanted state, so a setting that arrives late is waited
  // for instead of being read too early.
  const gameInvitesAre = (checked: boolean) =>
    page.getByRole('switch', { name: 'Game invites', checked }).waitFor();
  const openPushSettings = async () => {
    await openSettings(page);
    await page.getByText('Push notifications', { exact: true }).click();
    await gameInvites.waitFor();
  };
  // Starts from the push settings: one step back leads to the screen with the button for signing
  // out.
  const changeUser = async (next: string) => {
    await page.getByTestId(TestIdButtons.goBack).last().click();
    await page.getByTestId(TestIdButtons.signOut).click();
    await page.getByTestId(TestIdButtons.confirm).click();
    await signIn(page, next);
  };
  await openPushSettings();
  await page.getByRole('button', { name: 'Enable notifications' }).click();
  await page.getByTestId('push-allow').click();
  // This press turns the switch off for juno. Marlow must still find it on, and juno must find it
  // off again at the end.
  await gameInvites.click();

  await changeUser('marlow');
  await openPushSettings();
  await gameInvitesAre(true);
  await changeUser('juno');
  // The sign-in has to be through before the reload, or the reload could cut it short.
  await tab(page, 'Friends').waitFor();
  await page.reload();
  await openPushSettings();
  await gameInvitesAre(false);
});

test('a new picture, chosen or uploaded, shows to a friend who returns to the app', async () => {
  const stored = { ...WELCOMED, 'app-config-js': { enabledFeatures: ['avatar-customization'] } };
  const [juno, marlow] = await Promise.all([kinnet.openAs('juno', { stored }), kinnet.openAs('marlow')]);
  // The friend is on marlow's screen before anything changes, so a new picture there has to come
  // from an update and not from the first loading.
  await marlow.getByText('JunoMarsh', { exact: true }).waitFor();
  const seesPicture = async (address: string) => {
    await returnToApp(marlow);
    // Only the end of the address is compared, so it does not matter which host stands before it.
    await marlow.locator(`img[src$="${address}"]`).first().waitFor({ state: 'attached' });
  };
  await openAccount(juno);
  await juno.getByTestId(TestIdButtons.editAvatar).click();
  await juno.getByText('Chose from gallery').click();
  await juno.getByRole('button', { name: 'Avatar 1', exact: true }).click();
  await juno.getByRole('button', { name: 'Cool!' }).click();
  await seesPicture('/avatars/comet.png');

  await juno.getByTestId(TestIdButtons.editAvatar).click();
  // The waiting begins before the press, because an event that fires earlier would be missed. It
  // is awaited only when the file is handed over.
  const choosing = juno.waitForEvent('filechooser');
  let choosers = 0;
  // The promise above settles with the first chooser alone, so a second one from the double tap
  // shows only in this count.
  juno.on('filechooser', () => (choosers += 1));
  await tapTwice(juno.getByText('Upload Image'));
  const buffer = await toPng(drawAvatar('holiday'));
  await (await choosing).setFiles({ name: 'holiday.png', mimeType: 'image/png', buffer });
  await juno.getByRole('button', { name: 'Zoom in' }).click();
  expect(choosers).toBe(1);
  await juno.getByTestId(TestIdButtons.confirm).click();
  await juno.getByRole('button', { name: 'Cool!' }).click();
  await seesPicture('/uploads/1');
  // Loads the file afresh in marlow's page and decodes it, so the edges are those of the stored
  // picture and not of an element that shows it.
  const edges = await marlow.evaluate(() => {
    const picture = new Image();
    picture.src = '/uploads/1';
    return picture.decode().then(() => [picture.naturalWidth, picture.naturalHeight]);
  });
  expect(edges).toEqual([416, 416]);
});

test('the theme on which the carousel rests is kept', async () => {
  const page = await kinnet.openAs('juno');
  const openThemes = async () => {
    await openAccount(page);
    await page.getByText('App themes', { exact: true }).click();
  };
  const isVeldra = page.getByRole('radio', { name: 'Veldra 26', checked: true });
  await openThemes();
  // The way over AVL 6 makes Veldra 26 a real change, even if the carousel rested there from the
  // start.
  await page.getByRole('radio', { name: 'AVL 6' }).click();
  await page.getByRole('radio', { name: 'Veldra 26' }).click();
  await isVeldra.waitFor();
  await page.reload();
  await tab(page, 'Friends').waitFor();
  await openThemes();
  await isVeldra.waitFor();
});
