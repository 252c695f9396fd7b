/*
 * Runs the chat client over real WebSockets against a server in the same process and checks what a
 * signed-in phone shows and counts. A test usually sets the scene through the server's world,
 * opens Yuzu's phone and waits until the expected state arrives. The server's refusal hook sees
 * requests by name and may reject them, and hold delays traffic for one player, so that a test can
 * force an awkward order of events. Each test has its own server and phones.
 */
import { autorun, runInAction } from 'mobx';
import { WebSocket as NodeWebSocket } from 'ws';
import { sleep as mockSleep, sleep } from '#/base/sleep';
import { tokenFor } from '#standin/server/callers';
import { startServer, type StandinServer } from '#standin/server/server';
import { wordsFor } from '#standin/server/world/words';
import { quickMessageUnderageLoginFailureState, unreadChatMessagesCount } from '../stores/chatState';
import { ChatPhone } from '../testing/ChatPhone';

/** What failed is asked for again without the usual pause. */
jest.mock('#/data/askAgain', () => ({
  // Jest lifts this mock above the imports and lets its factory use outside variables only if
  // their names begin with "mock", hence the second name for sleep.
  keepTrying: async (_: unknown, isWanted: () => boolean, attempt: () => Promise<boolean>) => {
    while (isWanted() && !(await attempt())) await mockSleep(10);
  },
}));

let server: StandinServer;
let phones: ChatPhone[] = [];

beforeAll(() => {
  globalThis.WebSocket = NodeWebSocket as unknown as typeof WebSocket;
  // Several tests provoke failures on purpose, and their log output would bury the results.
  for (const level of ['info', 'warn', 'error'] as const) jest.spyOn(console, level).mockImplementation();
});
beforeEach(async () => {
  // Port 0 lets the system choose a free port.
  server = await startServer({ port: 0 });
  for (const id of ['pax', 'marlow', 'otto']) server.world.social.befriend('yuzu', id);
  server.world.social.befriend('pax', 'juno');
});
afterEach(async () => {
  // Phones sign out before the server closes, so none is left trying to reach it.
  phones.forEach((phone) => phone.signOut());
  phones = [];
  await server.close();
});

/**
 * There is no limit here: a condition that never comes true ends in Jest's own timeout.
 */
async function until(isSo: () => boolean): Promise<void> {
  while (!isSo()) await sleep(5);
}

/** Yuzu's, who has written to nobody yet. */
async function openPhone(): Promise<ChatPhone> {
  // Replacing "http" with "ws" also turns "https" into "wss".
  const phone = new ChatPhone(`${server.origin.replace('http', 'ws')}/websocket`, tokenFor);
  // The phone is registered before it signs in, so it is cleaned up even when the connection never
  // comes.
  phones.push(phone);
  phone.signIn('yuzu');
  await until(() => phone.isConnected);
  return phone;
}

/** A player writes to Yuzu from elsewhere. */
function say(playerId: string, text: string, others = ['yuzu']) {
  // The tests rely on a second call with the same players reaching the same channel, whichever of
  // them speaks.
  const { id } = server.world.channels.open(playerId, others);
  server.world.channels.publish(playerId, id, wordsFor(text));
}

/**
 * The texts come newest first, or undefined when there is no conversation with the player.
 */
const textsOf = (phone: ChatPhone, playerId: string) =>
  phone.conversationWith(playerId)?.messageFragment.data?.map(({ text }) => text);

test('what is published between the channel list and the subscription shows and counts', async () => {
  say('pax', 'one');
  let hasSpoken = false;
  // The hook serves as a timer here: it publishes "two" just as the first subscription is asked
  // for, then lets the request pass. The flag keeps later subscriptions from publishing it again.
  server.chat.refusal = (request) => {
    if (request === 'subscribeRequest' && !hasSpoken) {
      hasSpoken = true;
      say('pax', 'two');
    }
    return undefined;
  };
  const phone = await openPhone();
  expect(phone.conversationWith('pax')?.latestMessage?.text).toBe('two');
  expect(phone.conversationWith('pax')?.unreadMessages).toBe(2);
});

test('a channel that cannot be opened keeps no other away, and follows once the service is well', async () => {
  say('pax', 'hello');
  say('marlow', 'hello');
  let isFailing = false;
  // The first subscription passes and every later one is refused, so exactly one of the two
  // channels opens.
  server.chat.refusal = (request) => {
    if (request !== 'subscribeRequest') return undefined;
    if (isFailing) return 'NO';
    isFailing = true;
    return undefined;
  };
  const phone = await openPhone();
  expect(phone.store.get().data?.conversations).toHaveLength(1);
  // Nor can a new player's first message be shown yet.
  say('otto', 'hi');
  // With pauses of 10 ms between attempts, 50 ms leaves room for several failed ones.
  await sleep(50);
  expect(phone.store.get().data?.conversations).toHaveLength(1);
  server.chat.refusal = () => undefined;
  await until(() => phone.store.get().data?.conversations.length === 3);
  // One unread message from each of the three players.
  expect(phone.tolva.get(unreadChatMessagesCount)).toBe(3);
});

test('messages that arrive while their conversation opens stand once each, in order, and count', async () => {
  const phone = await openPhone();
  // Both messages wait at the server and are then let go together, before the phone has any
  // conversation with Pax.
  const release = server.chat.hold('yuzu');
  say('pax', 'one');
  say('pax', 'two');
  release();
  await until(() => phone.conversationWith('pax')?.unreadMessages === 2);
  say('pax', 'three');
  await until(() => phone.conversationWith('pax')?.latestMessage?.text === 'three');
  const conversation = phone.conversationWith('pax');
  // The history load is deliberately not awaited, so "four" can arrive while it runs. The merged
  // list must hold each message once, and loading must not count as reading: the unread count goes
  // on to 4.
  void conversation?.loadMessages(100);
  say('pax', 'four');
  await until(() => textsOf(phone, 'pax')?.length === 4 && !conversation?.messageFragment.loading);
  expect(textsOf(phone, 'pax')).toEqual(['four', 'three', 'two', 'one']);
  expect(conversation?.unreadMessages).toBe(4);
});

test('who has answered from another device has nothing unread', async () => {
  say('pax', 'one');
  const phone = await openPhone();
  expect(phone.conversationWith('pax')?.unreadMessages).toBe(1);
  // Yuzu's own message is newer than "one", and writing it implies having read what came before.
  say('yuzu', 'mine', ['pax']);
  await until(() => phone.conversationWith('pax')?.latestMessage?.text === 'mine');
  expect(phone.conversationWith('pax')?.unreadMessages).toBe(0);
});

test('a listed message that is delivered late stands once and counts once', async () => {
  say('pax', 'one');
  const phone = await openPhone();
  const conversation = phone.conversationWith('pax');
  // The same message is known under two ids: the channel list gives it one made of sender and
  // time, while the history has the service's id. Adding the second copy must change neither the
  // list nor the count.
  const [delivered] = (await conversation?.manager.getLatestMessages(conversation.channelId, 1)) ?? [];
  if (delivered) conversation?.addMessage(delivered);
  expect([textsOf(phone, 'pax'), conversation?.unreadMessages]).toEqual([['one'], 1]);
});

test('a message that is listed while its history loads stands once', async () => {
  say('pax', 'one');
  const phone = await openPhone();
  const conversation = phone.conversationWith('pax')!;
  const session = await conversation.manager.sessionPromise;
  const { channels } = await session.fetchChannels();
  // The held messages are emptied so that the history load starts from nothing and the listed copy
  // arrives in the middle of it.
  runInAction(() => (conversation.messageFragment = { loading: false }));
  const loading = conversation.loadMessages(100);
  await conversation.loadLastMessage(channels[0]);
  expect(textsOf(phone, 'pax')).toEqual(['one']);
  // The copy from the history now meets the listed one, and the two must merge although their ids
  // differ.
  await loading;
  expect(textsOf(phone, 'pax')).toEqual(['one']);
});

test('of two messages with the same time, none is lost while the history loads', async () => {
  say('pax', 'one');
  const phone = await openPhone();
  const conversation = phone.conversationWith('pax')!;
  const [one] = await conversation.manager.getLatestMessages(conversation.channelId, 1);
  const loading = conversation.loadMessages(100);
  // The copy keeps the time of "one" but has its own id, so equal times alone must not make two
  // messages count as the same.
  conversation.addMessage({ ...one!, messageId: 'two', text: 'two' });
  await loading;
  expect(textsOf(phone, 'pax')).toEqual(['two', 'one']);
});

test('what is written to one player never goes where others read it', async () => {
  // Yuzu's only conversation with Pax is on a channel that Juno reads too, so writing to Pax has
  // to open another.
  say('pax', 'hello you two', ['yuzu', 'juno']);
  const phone = await openPhone();
  await phone.write('pax', 'only for you');
  // Gathers the messages of every channel that Juno belongs to.
  const channels = server.world.channels.channelsOf('juno').flatMap(({ messages }) => messages);
  expect(channels.map(({ words }) => words.text)).not.toContain('only for you');
  // The private conversation is now the one found for Pax, ahead of the older shared one.
  await until(() => phone.conversationWith('pax')?.latestMessage?.text === 'only for you');
});

test('a message wakes the readers of its own conversation, of the list and of the unread count', async () => {
  say('marlow', 'hello');
  say('pax', 'hello');
  const phone = await openPhone();
  const woken = new Set<string>();
  // Each reader touches one piece of state and notes its name whenever MobX runs it again.
  const stops = Object.entries({
    'the conversation': () => phone.conversationWith('pax')?.latestMessage,
    'another conversation': () => phone.conversationWith('marlow')?.latestMessage,
    'who looks for a conversation': () => phone.conversationWith('pax'),
    'who looks for another': () => phone.conversationWith('marlow'),
    'the store': () => phone.store.get().data,
    'the list': () => phone.store.get().data?.conversations.length,
    'the unread count': () => phone.tolva.get(unreadChatMessagesCount),
  }).map(([name, read]) =>
    autorun(() => {
      read();
      woken.add(name);
    }),
  );
  // An autorun runs once when it is created, so those first entries are removed before the message
  // is sent.
  woken.clear();
  say('marlow', 'there');
  await until(() => phone.conversationWith('marlow')?.latestMessage?.text === 'there');
  // Pax wrote last, so Marlow's conversation has to move to the top. That wakes the reader of the
  // list though its length stays 2, while those who look up a conversation get the same object and
  // sleep on.
  expect([...woken].sort()).toEqual(['another conversation', 'the list', 'the unread count']);
  stops.forEach((stop) => stop());
});

test('reading up to now leaves what arrives meanwhile unread', async () => {
  say('pax', 'one');
  const phone = await openPhone();
  const release = server.chat.hold('yuzu');
  // The read mark is set while only "one" is there, and its promise stays open while "two" is
  // published behind the hold.
  const read = phone.store.setReadTimestamp('pax');
  await sleep(20);
  say('pax', 'two');
  release();
  await read;
  await until(() => phone.conversationWith('pax')?.latestMessage?.text === 'two');
  expect(phone.tolva.get(unreadChatMessagesCount)).toBe(1);
  // Even with a date later than both messages the phone's own count stays 1; clearUnreadMessages
  // is what brings it to 0.
  await phone.store.setReadTimestamp('pax', true, new Date());
  expect(phone.tolva.get(unreadChatMessagesCount)).toBe(1);
  phone.store.clearUnreadMessages('pax');
  expect(phone.tolva.get(unreadChatMessagesCount)).toBe(0);
});

// The offset is one hour. With the phone behind, a mark from its own clock would lie before "one"
// and leave it unread. With the phone ahead, such a mark would lie an hour after "one" and also
// cover "two", sent only a minute later. Taking the mark from the message gives 0 and then 1 in
// both cases.
test.each([
  ['behind', 3_600_000],
  ['ahead', -3_600_000],
])("what is read is marked by the service's clock, also when the phone's is %s", async (_, offsetMs) => {
  const { channels } = server.world;
  const { id } = channels.open('pax', ['yuzu']);
  const serviceTime = Date.now() + offsetMs;
  channels.publish('pax', id, wordsFor('one'), serviceTime);
  const phone = await openPhone();
  await phone.store.setReadTimestamp('pax', true, phone.store.getReadMark('pax'));
  expect(channels.countUnread('yuzu', id)).toBe(0);
  channels.publish('pax', id, wordsFor('two'), serviceTime + 60_000);
  expect(channels.countUnread('yuzu', id)).toBe(1);
});

test('what was read before a connection broke counts no more, also when more has come since', async () => {
  for (const text of ['one', 'two', 'three']) say('pax', text);
  say('marlow', 'hello');
  const phone = await openPhone();
  // The service refuses to store read marks, so only the phone knows what has been read when the
  // connection breaks.
  server.chat.refusal = (request) => (request === 'chatChannelUpdate' ? 'NO' : undefined);
  for (const playerId of ['pax', 'marlow']) {
    phone.store.clearUnreadMessages(playerId);
    await expect(
      phone.store.setReadTimestamp(playerId, true, phone.store.getReadMark(playerId)),
    ).rejects.toThrow();
  }
  // The old data is kept for comparison: a different object together with a standing connection
  // shows that the reconnect is complete.
  const lost = phone.store.get().data;
  server.chat.drop('yuzu', 1001);
  say('pax', 'four');
  await until(() => phone.store.get().data !== lost && phone.isConnected);
  server.chat.refusal = () => undefined;
  const { channels } = server.world;
  const countUnread = () => channels.channelsOf('yuzu').map(({ id }) => channels.countUnread('yuzu', id));
  // Once the service accepts marks again it must learn what was read earlier: only "four" stays
  // unread with Pax and nothing with Marlow. The phone then counts 1 as well, not 4 or 5.
  await until(() => countUnread().join() === '1,0');
  await until(() => phone.tolva.get(unreadChatMessagesCount) === 1);
});

test('typing shows until the message comes, and is announced to the others alone', async () => {
  say('pax', 'hello');
  const phone = await openPhone();
  const conversation = phone.conversationWith('pax');
  await phone.store.setTyping('pax');
  // The user's own typing must not come back as somebody else's.
  expect(conversation?.someoneIsTyping).toBe(false);
  const [channel] = server.world.channels.channelsOf('yuzu');
  server.world.channels.type('pax', channel?.id ?? '');
  await until(() => conversation?.someoneIsTyping === true);
  say('pax', 'done');
  await until(() => conversation?.someoneIsTyping === false);
});

test('a player who is too young is told once, and nobody tries again until the next sign-in', async () => {
  let attempts = 0;
  // The count rises only for login requests, and as it is at least 1 after the increment, each of
  // them is refused.
  const refuse: typeof server.chat.refusal = (request) =>
    request === 'loginRequestV3' && ++attempts ? 'UNDERAGE_BAN: come back later' : undefined;
  server.chat.refusal = refuse;
  const phone = new ChatPhone(`${server.origin.replace('http', 'ws')}/websocket`, tokenFor);
  phones.push(phone);
  phone.signIn('yuzu');
  await expect(phone.write('pax', 'hello')).rejects.toThrow('UNDERAGE_BAN');
  expect(phone.tolva.get(quickMessageUnderageLoginFailureState)).toBe(true);
  // Going offline and online again would normally lead to a new login; the count of 1 shows that
  // none was tried.
  phone.setOnline(false);
  phone.setOnline(true);
  await sleep(50);
  expect(attempts).toBe(1);

  server.chat.refusal = () => undefined;
  phone.signOut();
  // The refusal belongs to the sign-in, so signing out clears it and the next player can connect.
  expect(phone.tolva.get(quickMessageUnderageLoginFailureState)).toBe(false);
  phone.signIn('pax');
  await until(() => phone.isConnected);

  // Also when a connection stood: nobody writes to it any more.
  server.chat.refusal = refuse;
  server.chat.drop('pax', 1001);
  await until(() => phone.tolva.get(quickMessageUnderageLoginFailureState));
  // The store must not stay loading for a connection that won't come, and writing fails with the
  // refusal instead of waiting.
  expect(phone.store.get().loading).toBe(false);
  await expect(phone.write('yuzu', 'hello')).rejects.toThrow('UNDERAGE_BAN');
});
