/*
 * One long browser test of a group chat, played by three players on three pages. Each step is
 * taken on one page and awaited on the others, so the order of the steps is part of the test:
 * nobody can write before they have joined, and the group is deleted last. The helpers open the
 * inbox, pick friends, choose from the menu and send GIFs.
 */
import type { Page } from 'playwright-core';
import { MobileDynamicTestId, TestIdButtons, TestIdInputs, TestIdSheets } from '#/ui/testIds';
import { bubble, Kinnet, tab, tapTwice, WELCOMED, write } from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/** Of a developer who has switched both features on. */
const stored = {
  ...WELCOMED,
  'app-config-js': { enabledFeatures: ['gif', 'group-chat'], coachMarksSeen: ['start-chatting'] },
};

async function openInbox(playerId: string): Promise<Page> {
  const page = await kinnet.openAs(playerId, { stored });
  await tab(page, 'Inbox').click();
  return page;
}

/**
 * The id of the group that this test creates. The row stands in the inbox, so its absence says
 * something only on a page that shows the list.
 */
const group = (page: Page) => page.getByTestId(MobileDynamicTestId.chatListItemRow('group-1'));

/**
 * The search is filled anew for each friend and replaces the one before.
 */
async function pickFriend(page: Page, name: string): Promise<void> {
  await page.getByTestId(TestIdInputs.searchChat).fill(name);
  // A double tap picks as a single one does.
  await tapTwice(page.getByText(name).last());
}

/**
 * The option is looked for inside the sheet, as the same words may stand elsewhere on the page.
 */
async function chooseFromMore(page: Page, option: string): Promise<void> {
  await page.getByRole('button', { name: 'More options' }).last().click();
  await page.getByTestId(TestIdSheets.groupChatMore).getByText(option).click();
}

/**
 * Without a search the GIF has to be among those that the picker shows at first. With one, the
 * results have to contain it.
 */
async function sendGif(page: Page, id: number, search = ''): Promise<void> {
  await page.getByRole('button', { name: 'Open GIF picker' }).click();
  if (search) await page.getByTestId(TestIdInputs.gifSearch).fill(search);
  await page.getByTestId(`gif-item-${id}`).click();
}

test('three players form a group, write, choose GIFs, leave and end it, and each sees all of it at once', async () => {
  const [juno, marlow, otto] = await Promise.all([openInbox('juno'), openInbox('marlow'), openInbox('otto')]);
  await juno.getByRole('button', { name: 'New chat' }).click();
  await pickFriend(juno, 'Marlow77');
  await pickFriend(juno, 'Bramblejack');
  // Both picks have to count despite the double taps: a second tap that undid the first would
  // leave fewer than 2.
  await juno.getByText('2/15 members').waitFor();
  await juno.getByRole('button', { name: 'Start chat' }).click();
  await write(juno, 'Race tonight?');
  await marlow.getByRole('button', { name: 'Join Group' }).click();
  await group(marlow).getByText('Race tonight?').click();

  // The title of the chat is made of the names of its members, and pressing it opens the details
  // of the group.
  await juno.getByRole('button', { name: 'JunoMarsh, Marlow77, Bramblejack' }).click();
  await juno.getByRole('button', { name: 'Add members' }).click();
  await pickFriend(juno, 'Ottoline');
  await juno.getByTestId(TestIdButtons.addGroupMembers).click();
  await otto.getByRole('button', { name: 'Join Group' }).click();
  await group(otto).click();
  // Bramblejack has no page here to join from. Once otto has joined, Ottoline takes that place in
  // the title.
  await marlow.getByRole('button', { name: 'JunoMarsh, Marlow77, Ottoline' }).waitFor();
  await juno.getByTestId(TestIdButtons.goBack).last().click();

  await sendGif(marlow, 7001);
  // Too far down among those that trend.
  await sendGif(otto, 7026, 'Bye');
  // The sender has to see both GIFs too, not only those who receive them.
  for (const page of [juno, marlow, otto]) {
    await page.getByLabel('Good game').last().waitFor();
    await page.getByLabel('See you later').last().waitFor();
  }

  await chooseFromMore(marlow, 'Leave group');
  await marlow.getByText('Left group').waitFor();
  await group(marlow).waitFor({ state: 'detached' });
  // The group goes on without marlow: the two who are left can still write to each other.
  await write(otto, 'Two of us, then');
  await bubble(juno, 'Two of us, then').waitFor();
  // Back to the list, where the row has to vanish when juno deletes the group.
  await otto.getByTestId(TestIdButtons.goBack).last().click();
  await chooseFromMore(juno, 'Delete group');
  for (const page of [juno, otto]) await group(page).waitFor({ state: 'detached' });
});
