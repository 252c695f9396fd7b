/*
 * Browser tests of how players become friends, part and block each other. Two pages usually stand
 * side by side: one player acts, and the page of the other has to follow without a reload. Some
 * friendships are made or ended straight in the server's world, to set the scene or to stand for a
 * change from elsewhere.
 */
import type { Page } from 'playwright-core';
import { TestIdButtons, TestIdCoachMarks } from '#/ui/testIds';
import { Kinnet, openSettings, tapNotification, waitUntil } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/** The button in front, when screens or sheets behind it have one too. */
const button = (page: Page, name: keyof typeof TestIdButtons) =>
  page.getByTestId(TestIdButtons[name]).filter({ visible: true }).last();
/**
 * A click waits until its button is there. When the pages take turns, each press therefore also
 * checks that the step of the other player has arrived.
 */
const press = (page: Page, name: keyof typeof TestIdButtons) => button(page, name).click();
const openCard = (page: Page, name: string) => page.getByText(name, { exact: true }).first().click();

test('two players see at once what the other one does', async () => {
  const [juno, marlow] = await Promise.all([kinnet.openAs('juno'), kinnet.openAs('marlow')]);
  // Each keeps the other's card open, which follows what they are to each other.
  await Promise.all([openCard(juno, 'Marlow77'), openCard(marlow, 'JunoMarsh')]);
  // The button for favourites shows that the card knows them as friends, so the end of the
  // friendship that follows is a change it has to notice.
  await button(juno, 'toggleFavoriteFriend').waitFor();
  kinnet.server.world.social.unfriend('juno', 'marlow');

  await press(marlow, 'addFriendCTA');
  await press(juno, 'declineCTA');
  // The same button is back after the refusal, so a refused player can ask again.
  await press(marlow, 'addFriendCTA');
  // The request has to be with juno before marlow takes it back. Only then does juno's next press,
  // on the button for adding, show that the request has gone again.
  await button(juno, 'acceptCTA').waitFor();
  await press(marlow, 'cancelRequestCTA');
  await press(juno, 'addFriendCTA');
  await press(marlow, 'acceptCTA');
  await press(juno, 'toggleFavoriteFriend');
  await button(marlow, 'toggleFavoriteFriend').waitFor();
  // The press changes the page of juno at once or later, but what counts in the end is what the
  // server keeps.
  await waitUntil(() => kinnet.server.world.social.isFavourite('juno', 'marlow'));

  await press(juno, 'showMoreSheet');
  await press(juno, 'blockCTA');
  await press(juno, 'confirm');
  // To marlow the block looks like the end of the friendship: the card offers to add juno again.
  await button(marlow, 'addFriendCTA').waitFor();
  await juno.getByText('Marlow77 is now blocked').waitFor();

  await openSettings(juno);
  await juno.getByText('Blocked players', { exact: true }).click();
  await press(juno, 'unblockCTA');
  await press(juno, 'confirm');
  await juno.getByText('You’ve unblocked Marlow77').waitFor();
});

test('a removed friend leaves the lists on both sides', async () => {
  const [juno, sable] = await Promise.all([kinnet.openAs('juno'), kinnet.openAs('sable')]);
  // The name has to be in the list first, or its absence at the end would prove nothing.
  await sable.getByText('JunoMarsh', { exact: true }).waitFor();
  await openCard(juno, 'SableRook');
  // The first touch beside the hint about favourites closes it.
  await juno.getByTestId(TestIdCoachMarks.backdrop).getByRole('button').first().click();
  await press(juno, 'showMoreSheet');
  await press(juno, 'removeFriendCTA');
  await press(juno, 'confirm');
  await Promise.all([
    juno.getByText('SableRook', { exact: true }).waitFor({ state: 'detached' }),
    sable.getByText('JunoMarsh', { exact: true }).waitFor({ state: 'detached' }),
  ]);
});

test('a notification opens the card of a friend with the game they play; the next one leads away from it', async () => {
  const bram = await kinnet.openAs('bram');
  // The notification speaks of a friend, so the friendship is made first and awaited in the list.
  kinnet.server.world.social.befriend('bram', 'marlow');
  await bram.getByText('Marlow77', { exact: true }).waitFor();
  await tapNotification(bram, { templateId: 'favorite_friend_online', 'extra.senderPlayerId': 'marlow' });
  await bram.getByText('Now playing').waitFor();
  // This one concerns otto, so the card of marlow with its game has to make way.
  await tapNotification(bram, { templateId: 'friend_request', 'extra.senderPlayerId': 'otto' });
  await bram.getByText('Now playing').waitFor({ state: 'detached' });
});
