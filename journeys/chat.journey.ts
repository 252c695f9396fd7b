/*
 * Browser tests of talk between players: first messages, quotes, scrolling, drafts, badges, the
 * limit on sending and slow answers of the server. One Kinnet serves all of them, so they share
 * its world. What a player does here goes through a page, while say publishes straight into the
 * server's channels. Where timing matters, a test holds a call back, lets the page go on meanwhile
 * and then releases the call.
 */
import type { Locator, Page } from 'playwright-core';
import { type Saying, wordsFor } from '#standin/server/world/words';
import {
  MobileDynamicTestId,
  TestIdButtons,
  TestIdContainers,
  TestIdImages,
  TestIdInputs,
} from '#/ui/testIds';
import {
  bubble,
  holdCalls,
  Kinnet,
  look,
  signIn,
  tab,
  tapNotification,
  tapTwice,
  waitUntil,
  waitUntilDrawn,
  write,
} from './kinnet';

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

/**
 * Looks inside the tray only, since the same words stand in a bubble once they are sent.
 */
const quickReply = (page: Page, text: string) =>
  page.getByTestId(TestIdContainers.chatQmTray).getByRole('button', { name: text, exact: true });
const row = (page: Page, playerId: string) => page.getByTestId(MobileDynamicTestId.chatListItemRow(playerId));
const goBack = (page: Page) => page.getByTestId(TestIdButtons.goBack).last().click();

/**
 * Keeps the button down until the background of the focused message is there, so the app decides
 * how long a press has to last and no fixed delay is needed.
 */
async function hold(target: Locator): Promise<void> {
  await target.hover();
  await target.page().mouse.down();
  await target.page().getByTestId(TestIdContainers.chatFocusedMessageBg).waitFor();
  await target.page().mouse.up();
}

/**
 * An element can be in the document and still be scrolled away, so this asks for its place on the
 * screen. Each try uses a new observer and yields true or false; after a false, waitUntil tries
 * again.
 */
const waitUntilInView = (target: Locator) =>
  waitUntil(() =>
    target.evaluate(
      (element) =>
        new Promise<boolean>((resolve) => {
          // An observer reports once soon after it begins, also when nothing intersects, so the
          // promise settles either way. One report is enough, hence the disconnect.
          const observer = new IntersectionObserver((entries) => {
            observer.disconnect();
            resolve(entries.some(({ isIntersecting }) => isIntersecting));
          });
          observer.observe(element);
        }),
    ),
  );

/** As when the player writes on another phone. */
function say(from: string, to: string, ...texts: Saying[]): void {
  const { channels } = kinnet.server.world;
  const { id } = channels.open(from, [to]);
  // All texts go into the same channel in the order given, each in the name of the sender.
  for (const text of texts) channels.publish(from, id, wordsFor(text));
}

test('a first message reaches a friend, who answers with one tap', async () => {
  const [juno, zoe] = await Promise.all([kinnet.openAs('juno'), kinnet.openAs('zoe')]);
  await tab(juno, 'Inbox').click();
  await juno.getByRole('button', { name: 'New chat' }).click();
  // The name is written Zoë Quill, so the search has to find it without regard to capitals.
  await juno.getByTestId(TestIdInputs.searchChat).fill('zoë');
  await juno.getByText('Zoë Quill').last().click();
  await write(juno, 'Back from the desert?');
  await bubble(juno, 'Back from the desert?').waitFor();
  // Sending leaves the field ready for the next message.
  await juno.keyboard.type('How was it?');
  await juno.getByRole('button', { name: 'Send message' }).click();
  await bubble(juno, 'How was it?').waitFor();

  await tab(zoe, 'Inbox').click();
  // The row shows the newest message, which is the second of the two.
  await row(zoe, 'juno').getByText('How was it?').click();
  await juno.getByRole('button', { name: 'Show all quick messages' }).click();
  await juno.getByRole('button', { name: 'Ready?', exact: true }).click();
  // Two quick taps must send a single answer, which the count below checks.
  await tapTwice(quickReply(zoe, "I'm ready"));
  await bubble(juno, "I'm ready").waitFor();
  // Counting does not wait, so it comes after the answer has arrived at juno and the tray has let
  // go of its button.
  await quickReply(zoe, "I'm ready").waitFor({ state: 'detached' });
  expect(await bubble(zoe, "I'm ready").count()).toBe(1);

  // One word of 84 characters without a place to break: G, 80 times o, and al!. If its bubble did
  // not wrap, it could reach past the left edge of the window, where x is 0.
  const cheer = `G${'o'.repeat(80)}al!`;
  await write(juno, cheer);
  expect((await bubble(juno, cheer).boundingBox())!.x).toBeGreaterThan(0);
});

test('an answer quotes its message, and a press on the quote leads back to it', async () => {
  // Forty laps, from Lap 1 to Lap 40, push the first message far out of view.
  say('marlow', 'juno', 'Meet at the gate', ...Array.from({ length: 40 }, (_, lap) => `Lap ${lap + 1}`));
  const juno = await kinnet.openAs('juno');
  await tab(juno, 'Inbox').click();
  await row(juno, 'marlow').click();
  // The wheel turns what lies under the mouse, so the mouse has to be over the messages first.
  await bubble(juno, 'Lap 40').hover();
  await juno.mouse.wheel(0, -10_000);
  await hold(bubble(juno, 'Meet at the gate'));
  await write(juno, 'Which gate?');
  // The button that leads down is named after the number of messages that came in below, here the
  // answer alone.
  await juno.getByRole('button', { name: '1', exact: true }).click();
  await waitUntilInView(bubble(juno, 'Which gate?'));
  await juno.getByTestId(TestIdContainers.chatInlineReplyBubble).last().click();
  await waitUntilInView(bubble(juno, 'Meet at the gate'));
});

test('the way down leads to the newest message, also past many that nobody has seen', async () => {
  // Their heights must differ from what the list expects after the ones before.
  const talk = (count: number, wordsIn: (index: number) => number) =>
    Array.from({ length: count }, (_, index) => `${'goal '.repeat(wordsIn(index))}${index + 1}`);
  // The word is repeated 0 to 29 times and then from 0 again: message 30 has it 29 times, message
  // 31 not at all.
  say('sable', 'marlow', ...talk(50, (index) => index % 30));
  // Below them all stands an own message that the server never hears of.
  const marlow = await kinnet.openAs('marlow', {
    provokesErrors: true,
    // The route has to be there before the page opens its socket, because it does not take hold of
    // sockets that are already open.
    prepare: (page) =>
      page.routeWebSocket(/./, (socket) => {
        const server = socket.connectToServer();
        // With a handler set, messages of the page go on only when it sends them, and it sends all
        // but the one with this text. What the server sends still reaches the page by itself.
        socket.onMessage((message) => message.includes('Still there?') || server.send(message));
      }),
  });
  await tab(marlow, 'Inbox').click();
  await row(marlow, 'sable').click();
  await write(marlow, 'Still there?');
  await marlow.getByText('Still there?', { exact: true }).waitFor();
  await marlow.getByTestId(TestIdContainers.chatList).hover();
  // Away from the end, so that the next messages arrive out of sight and the button has something
  // to count.
  await marlow.mouse.wheel(0, -1500);
  await look(marlow);
  // Short messages with a long one now and then: indexes 1 and 2 give 1 and 2 words, index 3 gives
  // 21, and index 6 gives 42 % 30 = 12.
  say('sable', 'marlow', ...talk(25, (index) => index % 3 || (index * 7) % 30));
  await marlow.getByRole('button', { name: '25', exact: true }).click();
  const list = marlow.getByTestId(TestIdContainers.chatList).locator('> *');
  // The pixels that are left below the visible part, 0 at the very end. The checks allow just
  // under 2, since scrollTop can be a fraction while the two heights are rounded.
  const distance = () => list.evaluate((it) => it.scrollHeight - it.clientHeight - it.scrollTop);
  await waitUntil(async () => (await distance()) < 2);
  // Measured once more after a look, so that it is not enough to touch the end for a moment.
  await look(marlow);
  expect(await distance()).toBeLessThan(2);
});

test('an unsent text waits in its own chat, and badges count until their chat is opened', async () => {
  const juno = await kinnet.openAs('juno');
  await tab(juno, 'Inbox').click();
  await row(juno, 'otto').click();
  await juno.getByTestId(TestIdInputs.chat).fill('About that save');
  // Two messages from bram arrive while the chat with otto is open, so they count as unseen, and
  // the row of bram shows 2.
  say('bram', 'juno', 'Found them', 'All of them');
  // The badge on the tab comes out of sight.
  await juno.waitForTimeout(1000);
  // The browser's own button is the back key.
  await juno.goBack();
  await tab(juno, 'Inbox').getByText(/^\d$/).last().waitFor();
  await row(juno, 'bram').getByText('2', { exact: true }).click();
  // The text meant for otto must not turn up in the chat with bram.
  expect(await juno.getByTestId(TestIdInputs.chat).last().inputValue()).toBe('');
  await goBack(juno);
  await row(juno, 'bram').getByTestId(TestIdContainers.chatBadge).waitFor({ state: 'detached' });

  await row(juno, 'otto').click();
  expect(await juno.getByTestId(TestIdInputs.chat).last().inputValue()).toBe('About that save');
});

test('what begins a chat while another screen covers it shows on return', async () => {
  const juno = await kinnet.openAs('juno');
  await tapNotification(juno, { templateId: 'chat_message', 'extra.senderPlayerId': 'kestrel' });
  // The chat has to be open and empty before it is covered, so that the message from kestrel is
  // the one that begins it.
  await juno.getByTestId(TestIdContainers.chatEmpty).waitFor();
  await juno.getByRole('button', { name: 'More options' }).last().click();
  await juno.getByText('Report').last().click();
  await juno.getByText('Select a reason for reporting').waitFor();
  say('kestrel', 'juno', 'Up for a scrimmage?');
  // Gives the message time to arrive while the other screen still covers the chat.
  await juno.waitForTimeout(1000);
  await juno.keyboard.press('Escape');
  await waitUntilDrawn(bubble(juno, 'Up for a scrimmage?').getByText('Up for a scrimmage?'));
});

test('who writes too much at once keeps the text that was refused', async () => {
  const juno = await kinnet.openAs('juno');
  await tapNotification(juno, { templateId: 'chat_message', 'extra.senderPlayerId': 'tavi' });
  // The limit is on what is written within ten seconds.
  await juno.clock.setFixedTime(Date.now());
  // Five messages pass, each awaited in its bubble, so the refusal can only concern the sixth.
  for (const word of ['Five', 'four', 'three', 'two', 'one']) {
    await write(juno, word);
    await bubble(juno, word).waitFor();
  }
  await write(juno, 'False start');
  await juno.getByText("You're sending too many messages at once. Try again later.").waitFor();
  expect(await juno.getByTestId(TestIdInputs.chat).inputValue()).toBe('False start');
});

test('who accepts a request in a chat can write at once, also when the server is slow', async () => {
  const juno = await kinnet.openAs('juno');
  // The call is held before the press that sends it. It gets its answer when answer() is called.
  const answer = await holdCalls(juno, /AcceptReceivedFriendInvite$/);
  await tapNotification(juno, { templateId: 'chat_message', 'extra.senderPlayerId': 'pax' });
  await juno.getByRole('button', { name: 'Accept', exact: true }).click();
  // Listens on the server's side before anything is written, so the message cannot slip by
  // unnoticed.
  const arrival = new Promise<void>((resolve) =>
    kinnet.server.world.channels.onEvent('pax', ({ type }) => type === 'message' && resolve()),
  );
  // Written while the acceptance is still unanswered. The message must reach pax all the same once
  // the answer is out.
  await write(juno, 'Friends at last');
  answer();
  await arrival;
});

test('a chat opened before it is known who is around calls nobody offline', async () => {
  // Opened without a user, so that the hold is in place before the sign-in asks for a presence
  // session.
  const juno = await kinnet.open();
  const answer = await holdCalls(juno, /CreatePresenceSession$/);
  await signIn(juno, 'juno');
  await tapNotification(juno, { templateId: 'chat_message', 'extra.senderPlayerId': 'kestrel' });
  const title = juno.getByTestId(TestIdContainers.chatTitle);
  // The name has to be there first: in a title that is not drawn yet, a count of 0 would prove
  // nothing.
  await title.getByText('kestrel_9').waitFor();
  expect(await title.getByText('Offline').count()).toBe(0);
  answer();
  await title.getByText('Playing Scrimmo 26').waitFor();
});

test('a chat whose player is still being fetched is waited for, not left out', async () => {
  const yuzu = await kinnet.openAs('yuzu');
  await tab(yuzu, 'Inbox').click();
  await yuzu.getByRole('button', { name: 'Other players' }).click();
  await yuzu.getByText('Ready for a rematch?').waitFor();
  // Held only after the list has loaded, so the cards it already has are not touched and the one
  // for lumen has to wait.
  const sendCards = await holdCalls(yuzu, /PlayerCard/);
  say('lumen', 'yuzu', { quick: 'hi' });
  // While the card is held, a spinner tells that a chat is on its way. The row follows once the
  // card is released.
  await yuzu.getByTestId(TestIdImages.spinner).filter({ visible: true }).waitFor();
  sendCards();
  await row(yuzu, 'lumen').waitFor();
});
