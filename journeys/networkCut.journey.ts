/*
 * Takes the network, or just a part of the app's code, away from a running page and checks that it
 * recovers without help. The server's world is changed directly during the cut, so the page can
 * learn of it only afterwards.
 */
import { wordsFor } from '#standin/server/world/words';
import { MobileDynamicTestId, TestIdButtons, TestIdContainers, TestIdInputs } from '#/ui/testIds';
import { Kinnet, tab } from './kinnet';

/** Long enough for connections to be given up on both sides. */
const CUT_MS = 20_000;

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('after a cut of the network the user goes on where they were, and everything heals by itself', async () => {
  const { world } = kinnet.server;
  // This silences the console's complaints alone; uncaught errors and outside requests still
  // count.
  const juno = await kinnet.openAs('juno', { provokesErrors: true });
  // The friend must have been on the list, or their absence at the end would prove nothing.
  await juno.getByText('kestrel_9', { exact: true }).waitFor();
  await tab(juno, 'Inbox').click();
  await juno.getByTestId(MobileDynamicTestId.chatListItemRow('marlow')).click();
  await juno.getByTestId(TestIdInputs.chat).fill('Half a thought');

  await juno.context().setOffline(true);
  await juno.getByText('No internet connection').waitFor();
  world.social.unfriend('juno', 'kestrel');
  world.channels.publish('marlow', world.channels.open('marlow', ['juno']).id, wordsFor('Said meanwhile'));
  await juno.waitForTimeout(CUT_MS);
  await juno.context().setOffline(false);

  const missed = juno.getByTestId(TestIdContainers.chatMessageBubble).filter({ hasText: 'Said meanwhile' });
  await missed.waitFor();
  expect(await juno.getByTestId(TestIdInputs.chat).inputValue()).toBe('Half a thought');
  await juno.getByTestId(TestIdButtons.goBack).click();
  await tab(juno, 'Friends').click();
  // Shows that the list is there, as an empty screen would also lack the removed friend.
  await juno.getByText('Ottoline', { exact: true }).first().waitFor();
  await juno.getByText('kestrel_9', { exact: true }).waitFor({ state: 'detached' });
});

test('screens whose code could not be fetched open as soon as it can', async () => {
  const otto = await kinnet.openAs('otto', { provokesErrors: true });
  await tab(otto, 'Friends').waitFor();
  await otto.route(/laterParts/, (route) => route.abort());
  // The wait starts before the reload, and the block is lifted only after a fetch has really
  // failed. Nothing is pressed after that.
  const refused = otto.waitForEvent('requestfailed', (request) => /laterParts/.test(request.url()));
  await otto.reload();
  await refused;
  await otto.unroute(/laterParts/);
  await tab(otto, 'Friends').waitFor();
});
