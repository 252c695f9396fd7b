/*
 * Lets two phones talk through a real local server while one of them suffers disturbances. That
 * phone connects through a small TCP proxy that can go silent or break, while the friend connects
 * to the server directly. The clock is faked but the sockets are real, so waiting goes through
 * pass(), until() and outcomes(), which move the clock in small steps and let data arrive between
 * them. The tests then compare the histories on both sides, where a lost, doubled or wrongly sent
 * message shows up.
 */
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import { autorun } from 'mobx';
import { WebSocket as NodeWebSocket } from 'ws';
import { tokenFor } from '#standin/server/callers';
import { startServer, type StandinServer } from '#standin/server/server';
import { wordsFor } from '#standin/server/world/words';
import { appStateStatus } from '#/device/appStatus';
import { unreadChatMessagesCount } from './stores/chatState';
import { ChatPhone } from './testing/ChatPhone';

/** The way from one phone to the server. */
class Network {
  private readonly door: Server;
  /**
   * Both ends of each connection, the phone's and the server's.
   */
  private readonly sockets = new Set<Socket>();
  /**
   * Decides about connections still to come; those already open are paused one by one.
   */
  private isDead = false;

  constructor(private readonly origin: string) {
    this.door = createServer((near) => {
      // Every connection from the phone gets its own one to the server.
      const far = connect(Number(new URL(origin).port), '127.0.0.1');
      this.join(near, far);
      this.join(far, near);
    });
  }

  async open(): Promise<string> {
    // Port 0 lets the system pick a free one, so the address is known only after listening has
    // begun.
    await new Promise<void>((resolve) => this.door.listen(0, '127.0.0.1', resolve));
    return `ws://127.0.0.1:${(this.door.address() as AddressInfo).port}/websocket`;
  }

  /** Connections seem to stand, but carry nothing until the network is back. */
  lose(): void {
    this.isDead = true;
    this.silenceSockets();
  }

  /** The same, but new connections are well. */
  silenceSockets(): void {
    // A paused socket is not read but stays open, so neither side learns of it. What was sent
    // waits and arrives after resume().
    this.sockets.forEach((socket) => socket.pause());
  }

  restore(): void {
    this.isDead = false;
    this.sockets.forEach((socket) => socket.resume());
  }

  /** New connections are well again; those from before stay silent. */
  admitNewSockets(): void {
    this.isDead = false;
  }

  breakSockets(): void {
    this.sockets.forEach((socket) => socket.destroy());
  }

  close(): void {
    // The door finishes closing only when its connections have ended.
    this.breakSockets();
    this.door.close();
  }

  private join(from: Socket, to: Socket) {
    // Small packets leave at once instead of being gathered, as real time is short here.
    from.setNoDelay(true);
    this.sockets.add(from);
    from.on('data', (data) => to.write(data));
    // An error event without a listener would end the test process. The close event follows anyway
    // and cleans up.
    from.on('error', () => {});
    from.on('close', () => {
      this.sockets.delete(from);
      // Ends the other half too, so a break on one side reaches the other.
      to.destroy();
    });
    // During a loss a new connection can still be opened, but nothing comes through it.
    if (this.isDead) from.pause();
  }
}

/**
 * Taken before the fake timers replace the global one.
 */
const realTimeout = setTimeout;
const STEP_MS = 25;

/** Lets time pass; what travels meanwhile arrives. */
async function pass(ms: number): Promise<void> {
  // Moves the clock by 25 ms, then really waits 1 ms for the sockets. pass(100) takes 4 steps,
  // pass(20_000) takes 800, and pass(0) does nothing.
  for (let passed = 0; passed < ms; passed += STEP_MS) {
    jest.advanceTimersByTime(STEP_MS);
    await new Promise((resolve) => realTimeout(resolve, 1));
  }
}

async function until(isSo: () => boolean): Promise<void> {
  for (let tries = 0; !isSo(); tries++) {
    // Gives up after a little over 50 s of faked time, so the waits under test must be shorter.
    if (tries > 2000) throw new Error(`Never came: ${isSo.toString()}`);
    await pass(STEP_MS);
  }
}

/** Lets time pass until all have settled. */
async function outcomes(writing: Promise<string>[]): Promise<string[]> {
  let results: string[] | undefined;
  // Awaiting the promises directly would hang, since the clock stands still meanwhile. A rejection
  // would leave the results undefined, which is why write() turns failures into text.
  void Promise.all(writing).then((settled) => (results = settled));
  await until(() => results !== undefined);
  return results ?? [];
}

let server: StandinServer;
let network: Network;
/** Suffers the disturbances. */
let phone: ChatPhone;
let friend: ChatPhone;

beforeAll(() => {
  globalThis.WebSocket = NodeWebSocket as unknown as typeof WebSocket;
  for (const level of ['info', 'warn', 'error'] as const) jest.spyOn(console, level).mockImplementation();
});
beforeEach(async () => {
  // What is listed stays real, because sockets and promises depend on it. Timeouts and the date
  // are faked.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] });
  server = await startServer({ port: 0 });
  // Both users who will hold the phone may write to pax.
  for (const id of ['yuzu', 'juno']) server.world.social.befriend('pax', id);
  network = new Network(server.origin);
  // Goes around the proxy, so no disturbance of the network touches the friend.
  friend = new ChatPhone(`${server.origin.replace('http', 'ws')}/websocket`, tokenFor);
  friend.signIn('pax');
  phone = new ChatPhone(await network.open(), tokenFor);
  phone.signIn('yuzu');
  await until(() => phone.isConnected && friend.isConnected);
});
afterEach(async () => {
  phone.signOut();
  friend.signOut();
  network.close();
  // Comes before the server closes, so that the wait for it runs on real time.
  jest.useRealTimers();
  await server.close();
});

interface Disturbance {
  name: string;
  /** Whether screens hear that the connection is gone. */
  isNoticed?: boolean;
  begin: () => void;
  /**
   * Faked time between begin and end; 0 when left out.
   */
  ms?: number;
  end?: () => void;
}

/**
 * The functions look up network, server and phone when they run, so the list can be built before
 * these exist.
 */
const disturbances: Disturbance[] = [
  { name: 'a destroyed socket', isNoticed: true, begin: () => network.breakSockets() },
  { name: 'an orderly close', begin: () => server.chat.drop('yuzu', 1001) },
  {
    name: 'an orderly close by a server that is away for 20 s',
    isNoticed: true,
    begin: () => {
      // Turns away new connections only; other requests are still answered.
      server.chat.refusal = (request) => (request === 'connect' ? 'AWAY' : undefined);
      server.chat.drop('yuzu', 1001);
    },
    ms: 20_000,
    end: () => (server.chat.refusal = () => undefined),
  },
  { name: 'a request to reconnect', begin: () => server.chat.askToReconnect('yuzu') },
  {
    name: '20 s without a network',
    isNoticed: true,
    begin: () => {
      network.lose();
      phone.setOnline(false);
    },
    ms: 20_000,
    end: () => {
      network.restore();
      phone.setOnline(true);
    },
  },
  {
    name: 'background and return',
    isNoticed: true,
    begin: () => {
      phone.tolva.set(appStateStatus, 'background');
      // Breaks the open sockets, then silences those to come, so an attempt in the background gets
      // nowhere.
      network.breakSockets();
      network.lose();
    },
    ms: 5000,
    end: () => {
      // The network is back before the app wakes, so the attempt on return can succeed.
      network.restore();
      phone.tolva.set(appStateStatus, 'active');
    },
  },
];

/** What the phone's conversation holds once its history is loaded, oldest first. */
async function read(reader: ChatPhone, playerId: string): Promise<string[]> {
  await until(() => reader.isConnected && reader.conversationWith(playerId) !== undefined);
  const conversation = reader.conversationWith(playerId);
  void conversation?.loadMessages(100);
  // Compared with false, so a missing conversation keeps waiting instead of counting as loaded.
  await until(() => conversation?.messageFragment.loading === false);
  const messages = conversation?.messageFragment.data ?? [];
  // The store has the newest first. map() makes a new array, so reverse() leaves the store's own
  // untouched.
  return messages.map(({ fromPlayerId, text }) => `${fromPlayerId}: ${text}`).reverse();
}

/** Writes to the other player, and tells how it went. */
const write = (writer: ChatPhone, playerId: string, text: string) =>
  writer.write(playerId, text).then(
    () => 'sent',
    (error: Error) => error.message,
  );

async function meet(): Promise<string[]> {
  // Both are written without waiting for the first answer, so their order is tested as well.
  const greetings = [write(phone, 'pax', 'first'), write(phone, 'pax', 'second')];
  expect(await outcomes(greetings)).toEqual(['sent', 'sent']);
  expect(await outcomes([write(friend, 'yuzu', 'answer')])).toEqual(['sent']);
  return ['yuzu: first', 'yuzu: second', 'pax: answer'];
}

test.each(disturbances)(
  '$name: every message stands once on both sides',
  async ({ isNoticed = false, begin, ms = 0, end }) => {
    const expected = await meet();
    const states = new Set<boolean>();
    // Begins with true and notes each change, so even a short gap is caught.
    const stopWatching = autorun(() => states.add(phone.isConnected));
    begin();
    // Written while the phone may be out of reach; it has to find this message after it
    // reconnects.
    const sent = [write(friend, 'yuzu', 'where are you?')];
    await pass(100);
    sent.push(write(phone, 'pax', 'in a tunnel'));
    await pass(ms);
    end?.();
    sent.push(write(phone, 'pax', 'back'));
    expect(await outcomes(sent)).toEqual(['sent', 'sent', 'sent']);
    // A disturbance that is not marked as noticed must not show a gap at all.
    expect(states.has(false)).toBe(isNoticed);
    stopWatching();

    expected.push('pax: where are you?', 'yuzu: in a tunnel', 'yuzu: back');
    expect(await read(phone, 'pax')).toEqual(expected);
    expect(await read(friend, 'yuzu')).toEqual(expected);
  },
);

test.each(disturbances)(
  '$name, and another user takes the phone: nothing is sent in their name',
  async ({ begin, ms = 0, end }) => {
    const expected = await meet();
    begin();
    const isSent = write(phone, 'pax', 'do not pass on');
    // The user changes in the middle of the disturbance: a loss of 20 s has 10 s before and 10 s
    // after.
    await pass(ms / 2);
    phone.signOut();
    phone.signIn('juno');
    await pass(ms / 2);
    end?.();
    await until(() => phone.isConnected);
    expect(await outcomes([write(phone, 'pax', 'juno here')])).toEqual(['sent']);
    // Neither the earlier talk nor the waiting message may show up for the new user.
    expect(await read(phone, 'pax')).toEqual(['juno: juno here']);
    expect(phone.conversationWith('yuzu')).toBeUndefined();
    const history = await read(friend, 'yuzu');
    // What was under way when the connection broke may have arrived; what waited may not.
    const [outcome] = await outcomes([isSent]);
    // Only this outcome leaves open whether the server got the message. With any other one, the
    // history must be unchanged.
    if (outcome === 'connection lost' && history.length > expected.length)
      expected.push('yuzu: do not pass on');
    expect(history).toEqual(expected);

    phone.signOut();
    // Signing in again must not send the old message late.
    phone.signIn('yuzu');
    expect(await read(phone, 'pax')).toEqual(expected);
  },
);

test('what was read without a network stays read', async () => {
  await meet();
  const unread = () => phone.tolva.get(unreadChatMessagesCount);
  await until(() => unread() === 1);
  network.lose();
  phone.setOnline(false);
  // The count is cleared at once on the phone, while the mark for the server has to wait for the
  // network.
  phone.store.clearUnreadMessages('pax');
  const marked = phone.store.setReadTimestamp('pax', true, new Date()).then(() => 'marked');
  await pass(5000);
  network.restore();
  phone.setOnline(true);
  expect(await outcomes([marked])).toEqual(['marked']);
  expect(unread()).toBe(0);
});

test('a message whose answer comes late has been sent, also the one that begins a conversation', async () => {
  // No meet() here, so the first message has to begin the conversation; the second finds it there.
  network.lose();
  const first = write(phone, 'pax', 'anybody?');
  await pass(5000);
  network.restore();
  expect(await outcomes([first])).toEqual(['sent']);
  network.lose();
  const second = write(phone, 'pax', 'anybody?');
  await pass(5000);
  network.restore();
  expect(await outcomes([second])).toEqual(['sent']);
  // Two equal texts must stay two: not merged as duplicates, and not three because one was sent
  // again.
  expect(await read(friend, 'yuzu')).toEqual(['yuzu: anybody?', 'yuzu: anybody?']);
});

test.each([
  ['', 0, []],
  [', also when another one has come since', 0, ['and?']],
  [', also when the server stays away for long', 40_000, []],
])('a message whose answer was lost with its connection has been sent%s', async (_, awayMs, answers) => {
  const expected = await meet();
  const release = server.chat.hold('yuzu');
  const sent = write(phone, 'pax', 'heard');
  // Once the friend has the message, the server has accepted it and just the answer is missing.
  await until(() => friend.conversationWith('yuzu')?.latestMessage?.text === 'heard');
  server.chat.refusal = (request) => (request === 'connect' ? 'AWAY' : undefined);
  // Dropped before release(), so the held answer has no connection left to travel on.
  server.chat.drop('yuzu');
  release();
  // These come after 'heard', so the phone must recognise its message even when it is no longer
  // the latest.
  for (const answer of answers) expect(await outcomes([write(friend, 'yuzu', answer)])).toEqual(['sent']);
  await pass(awayMs);
  server.chat.refusal = () => undefined;
  expect(await outcomes([sent])).toEqual(['sent']);
  const since = answers.map((answer) => `pax: ${answer}`);
  expect(await read(phone, 'pax')).toEqual([...expected, 'yuzu: heard', ...since]);
});

test('a connection that only seems to stand is replaced soon after nobody has answered on it', async () => {
  const expected = await meet();
  await until(() => phone.conversationWith('pax')?.latestMessage?.text === 'answer');
  network.silenceSockets();
  const outcome = outcomes([write(phone, 'pax', 'lost'), write(friend, 'yuzu', 'still there?')]);
  await pass(100);
  // What the user writes on another device proves nothing.
  const { channels } = server.world;
  // Goes through the server directly, as yuzu but not from this phone.
  channels.publish('yuzu', channels.open('yuzu', ['pax']).id, wordsFor('from my console', true));
  // The message on the silent socket fails and is missing from the history below. The friend's is
  // sent and is read over the new connection.
  expect(await outcome).toEqual(['timeout waiting for request', 'sent']);
  expect(await read(phone, 'pax')).toEqual([...expected, 'pax: still there?', 'yuzu: from my console']);
});

test('a connection that nobody answers while it opens is given up for the next one', async () => {
  phone.signOut();
  // Silent before signing in, so the very first connection gets no answer.
  network.lose();
  phone.signIn('yuzu');
  await pass(100);
  // The first socket stays silent, so only a second attempt can connect.
  network.admitNewSockets();
  await until(() => phone.isConnected);
});

test('what was read stays read when the connection is replaced before the server hears of it', async () => {
  await meet();
  const counts: number[] = [];
  await until(() => phone.tolva.get(unreadChatMessagesCount) === 1);
  phone.store.clearUnreadMessages('pax');
  // Kept for comparison: right after the break the phone may still look connected, and only other
  // data proves the replacement.
  const lost = phone.store.get().data;
  const stopWatching = autorun(() => counts.push(phone.tolva.get(unreadChatMessagesCount)));
  network.breakSockets();
  await until(() => phone.isConnected && phone.store.get().data !== lost);
  expect(await outcomes([write(friend, 'yuzu', 'and now?')])).toEqual(['sent']);
  await until(() => phone.conversationWith('pax')?.latestMessage?.text === 'and now?');
  stopWatching();
  // 0 when watching begins, then 1 for the new message. If the old unread message came back with
  // the new connection, another value would stand here.
  expect(counts).toEqual([0, 1]);
});
