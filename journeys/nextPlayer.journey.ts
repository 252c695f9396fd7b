/*
 * Signs one player out and another in on the same page, and checks that nothing of the first
 * sticks to the second. The page keeps its storage between the two, while openAs and open begin
 * with a fresh one. The sign-out comes from outside the app, through signOutElsewhere.
 */
import {
  holdCalls,
  Kinnet,
  pressButton,
  signIn,
  signInButton,
  signOutElsewhere,
  tab,
  tapNotification,
} from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('who wants no notifications is welcomed once all the same, whoever signs in next', async () => {
  const page = await kinnet.openAs('juno', { stored: {} });
  await pressButton(page, 'Get started');
  await pressButton(page, 'Next');
  await pressButton(page, 'Maybe later');
  await tab(page, 'Friends').waitFor();
  await signOutElsewhere(page);
  await signIn(page, 'marlow');
  // The tab comes up without a step through the welcome flow, which this phone has already seen.
  await tab(page, 'Friends').waitFor();
});

test('after a sign-out another player starts afresh, also in a second window', async () => {
  const page = await kinnet.openAs('juno');
  await tab(page, 'Friends').waitFor();
  await signOutElsewhere(page);
  await signIn(page, 'marlow');
  // Seen only over a presence session of Marlow's own.
  await page.getByText('Playing Veldra 26').waitFor();
  // Left on the phone by Juno, to whom Marlow wrote.
  await tapNotification(page, { templateId: 'chat_message', 'extra.senderPlayerId': 'marlow' });
  await tab(page, 'Friends').click();

  const other = await kinnet.openAs('juno');
  await tab(other, 'Friends').waitFor();
});

test('what a player did is reported as theirs when they sign out', async () => {
  const page = await kinnet.open();
  // The wait stands first in the list, so it is listening before the sign-in begins.
  await Promise.all([page.waitForResponse('**/fetchPushNotification'), signIn(page, 'juno')]);
  await tab(page, 'Friends').waitFor();
  const [report] = await Promise.all([page.waitForRequest('**/veskEvents'), signOutElsewhere(page)]);
  const { events } = report.postDataJSON() as { events: { core: { en: string; pid: string } }[] };
  // Sets ignore order and repetition, but one event of another kind or under another player's id
  // makes them differ.
  expect(new Set(events.map(({ core }) => `${core.en} ${core.pid}`))).toEqual(
    new Set(
      ['page_view', 'settings', 'ui_focus_start', 'ui_focus_end'].map((event) => `${event} juno-orvel`),
    ),
  );
});

test('who signs in while the last player was still coming online is online as themselves', async () => {
  const page = await kinnet.open();
  const create = /CreatePresenceSession$/;
  const answer = await holdCalls(page, create);
  const [created] = await Promise.all([page.waitForRequest(create), signIn(page, 'juno')]);
  await signOutElsewhere(page);
  await signInButton(page).waitFor();
  // From here on the route lets calls through at once, so Marlow's own is not held up.
  answer();
  // Juno's late answer has to arrive before Marlow signs in, or the test would not cover it.
  await created.response();
  await signIn(page, 'marlow');
  await page.getByText('Playing Veldra 26').waitFor();
});
