/*
 * Exercises group chat from end to end: a ChatPhone per player talks over real WebSockets to a
 * server started anew for each test. Tests act either through a phone or directly on server.world,
 * as if another player had done it, and then read what the phones show. Updates arrive
 * asynchronously, so until polls for a state before it is asserted. Failures are staged with spies
 * on the server's world or on GroupServiceClient's prototype, and afterEach undoes them.
 */
import { WebSocket as NodeWebSocket } from 'ws';
import { sleep as mockSleep, sleep } from '#/base/sleep';
import { FeatureId } from '#/device/featureToggles';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { tokenFor } from '#standin/server/callers';
import { startServer, type StandinServer } from '#standin/server/server';
import { wordsFor } from '#standin/server/world/words';
import { unreadChatMessagesCount } from '../stores/chatState';
import { ChatPhone } from '../testing/ChatPhone';
import { GroupServiceClient } from './GroupServiceClient';

/** What failed is asked for again without the usual pause. */
jest.mock('#/data/askAgain', () => ({
  // Jest hoists this mock above the imports and lets its factory use outside variables only if
  // their names start with mock, hence the second name for sleep. The loop ends when an attempt
  // gives true or the connection is no longer wanted.
  keepTrying: async (_: unknown, isWanted: () => boolean, attempt: () => Promise<boolean>) => {
    while (isWanted() && !(await attempt())) await mockSleep(10);
  },
}));

let server: StandinServer;
let phones: ChatPhone[] = [];

beforeAll(() => {
  globalThis.WebSocket = NodeWebSocket as unknown as typeof WebSocket;
});
beforeEach(async () => {
  for (const level of ['info', 'warn', 'error'] as const) jest.spyOn(console, level).mockImplementation();
  server = await startServer({ port: 0 });
});
afterEach(async () => {
  jest.restoreAllMocks();
  phones.forEach((phone) => phone.signOut());
  phones = [];
  await server.close();
});

async function until(isSo: () => boolean): Promise<void> {
  // Has no limit of its own: a state that never comes shows up as a test timeout.
  while (!isSo()) await sleep(5);
}

async function openPhone(playerId: string, features = [FeatureId.GroupChat]): Promise<ChatPhone> {
  const phone = new ChatPhone(`${server.origin.replace('http', 'ws')}/websocket`, tokenFor, features);
  phones.push(phone);
  phone.signIn(playerId);
  // Connected doesn't mean that the groups are there, as their manager doesn't wait for the group
  // service. Tests that need them wait separately.
  await until(() => phone.isConnected);
  return phone;
}

const groupsOf = ({ groups }: ChatPhone) => groups.get().data?.conversations ?? [];
const invitesOf = ({ groups }: ChatPhone) => groups.get().data?.invites ?? [];
const textsOf = (phone: ChatPhone) =>
  groupsOf(phone)[0]?.messageFragment.data?.map(({ fromPlayerId, text }) => `${fromPlayerId}: ${text}`);
const write = ({ groups }: ChatPhone, channelId: string, text: string) =>
  groups.sendMessage(channelId, {
    keyOrText: text,
    messageType: MessageType.REGULAR_MESSAGE,
    ownPlayerNetworkId: PlayerNetworkId.Orvel,
  });

/** A group of Juno's to which the others belong already. */
function formGroup(...members: string[]): string {
  // Works on the server's world directly, so it needs no phone. Juno is the first member and the
  // others follow in the order given.
  const { groups } = server.world;
  const id = groups.create('juno', 'TovakGroup');
  groups.invite('juno', id, members);
  members.forEach((member) => groups.accept(member, id));
  return id;
}
/** Later than what happened before, if only by a moment. */
const say = (playerId: string, groupId: string, text: string) =>
  server.world.channels.publish(playerId, groupId, wordsFor(text, true), Date.now() + 1);

test('three players form a group and write; one leaves, and it ends for the others together', async () => {
  const [juno, pax, otto] = [await openPhone('juno'), await openPhone('pax'), await openPhone('otto')];
  const unread = juno.tolva.get(unreadChatMessagesCount);
  const { channelId } = await juno.groups.createGroup(['pax', 'otto']);
  for (const phone of [pax, otto]) {
    await until(() => invitesOf(phone).length === 1);
    expect(invitesOf(phone)).toMatchObject([{ groupId: channelId, inviterId: 'juno', members: ['juno'] }]);
    await phone.groups.acceptInvite(invitesOf(phone)[0]!);
    // No waiting here: opening the group's chat removes its invitation before acceptInvite
    // resolves.
    expect(invitesOf(phone)).toEqual([]);
  }
  await until(() => groupsOf(juno)[0]?.members.length === 3);
  expect(groupsOf(pax)[0]?.members).toEqual(['juno', 'pax', 'otto']);

  await write(pax, channelId, 'Ready?');
  await write(otto, channelId, 'Ready');
  for (const phone of [juno, pax, otto]) {
    await until(() => textsOf(phone)?.length === 2);
    expect(textsOf(phone)).toEqual(['otto: Ready', 'pax: Ready?']);
  }
  expect(groupsOf(juno)[0]?.unreadMessages).toBe(2);
  expect(juno.tolva.get(unreadChatMessagesCount)).toBe(unread);

  await pax.groups.leaveGroup(channelId);
  expect(groupsOf(pax)).toEqual([]);
  await until(() => groupsOf(juno)[0]?.members.length === 2);
  await juno.groups.deleteGroup(channelId);
  await until(() => groupsOf(otto).length === 0 && groupsOf(juno).length === 0);
});

test('a failing group service keeps nobody from one-to-one chats, and groups follow once it is well', async () => {
  const id = formGroup('pax');
  say('juno', id, 'one');
  const read = jest.spyOn(server.world.groups, 'read').mockImplementation(() => {
    throw new Error('AWAY');
  });
  const pax = await openPhone('pax');
  server.world.social.befriend('pax', 'yuzu');
  await pax.write('yuzu', 'hello');
  await until(() => pax.groups.get().loading === false);
  expect(groupsOf(pax)).toEqual([]);
  say('juno', id, 'two');
  read.mockRestore();
  await until(() => groupsOf(pax).length === 1);
  await until(() => groupsOf(pax)[0]?.latestMessage?.text === 'two');
  // Counts both texts, 'one' from before the phone opened and 'two' from while the group couldn't
  // be read.
  expect(groupsOf(pax)[0]?.unreadMessages).toBe(2);

  // A new connection shows the groups as they were known.
  jest.spyOn(server.world.groups, 'read').mockImplementation(() => {
    throw new Error('AWAY');
  });
  // Each connection has a group manager of its own, so a different data object shows that the new
  // one is in place.
  const held = pax.groups.get().data;
  server.chat.drop('pax', 1001);
  await until(() => pax.groups.get().data !== held);
  expect(groupsOf(pax)[0]?.members).toEqual(['juno', 'pax']);
});

test('what is said while a group opens is kept and counted', async () => {
  const id = formGroup('otto');
  const pax = await openPhone('pax');
  server.world.groups.invite('juno', id, ['pax']);
  await until(() => invitesOf(pax).length === 1);
  let open = () => {};
  const opening = new Promise<void>((resolve) => (open = resolve));
  // Holds back fetchPeople, so the conversation stays in the making until open is called.
  jest.spyOn(GroupServiceClient.prototype, 'getInvitees').mockReturnValue(opening.then(() => []));
  const subscribed = new Promise<void>((resolve) => {
    // Used to observe, not to refuse: undefined lets the request through, and the pause gives the
    // subscription time to take effect.
    server.chat.refusal = (request) => {
      if (request === 'subscribeRequest') setTimeout(resolve, 20);
      return undefined;
    };
  });
  const joining = pax.groups.acceptInvite(invitesOf(pax)[0]!);
  await subscribed;
  for (const text of ['one', 'two', 'three']) say('otto', id, text);
  await sleep(20);
  open();
  await joining;
  await until(() => textsOf(pax)?.length === 3);
  expect(textsOf(pax)).toEqual(['otto: three', 'otto: two', 'otto: one']);
  expect(groupsOf(pax)[0]?.unreadMessages).toBe(3);
});

test('who forms or joins a group while the connection changes finds it on the next one', async () => {
  const pax = await openPhone('pax');
  server.world.groups.invite('juno', server.world.groups.create('juno', 'TovakGroup'), ['pax']);
  await until(() => invitesOf(pax).length === 1);
  const release = server.chat.hold('pax');
  server.chat.drop('pax', 1001);
  // Lets the phone notice the loss, so that both calls below start between two connections and are
  // passed on to the next manager.
  await sleep(20);
  const changes = [pax.groups.createGroup(['otto']), pax.groups.acceptInvite(invitesOf(pax)[0]!)];
  await sleep(50);
  release();
  await Promise.all(changes);
  expect(groupsOf(pax)).toHaveLength(2);
});

test('a group whose players cannot be invited does not stay', async () => {
  const juno = await openPhone('juno');
  jest.spyOn(server.world.groups, 'invite').mockImplementation(() => {
    throw new Error('AWAY');
  });
  await expect(juno.groups.createGroup(['pax'])).rejects.toThrow();
  // The group was created before inviting failed, so this shows that it was deleted again on the
  // server.
  expect(server.world.channels.channelsOf('juno').filter(({ isGroup }) => isGroup)).toEqual([]);
  expect(groupsOf(juno)).toEqual([]);
});

test('a group that cannot be left comes back to its place, with what was said meanwhile', async () => {
  const ids = [formGroup('pax'), formGroup('pax'), formGroup('pax')];
  const pax = await openPhone('pax');
  await until(() => groupsOf(pax).length === 3);
  const before = groupsOf(pax).map(({ channelId }) => channelId);
  // A group in the middle is chosen because its return to index 1 can't be mistaken for being
  // added at either end.
  const middle = before[1] ?? '';
  expect(ids).toContain(middle);
  let shownMeanwhile = 0;
  // Runs while leaving is under way: the group is hidden already, so two of three are shown, and
  // the text may reach it before or after the refusal.
  jest.spyOn(server.world.groups, 'remove').mockImplementation(() => {
    shownMeanwhile = groupsOf(pax).length;
    say('juno', middle, 'wait');
    throw new Error('AWAY');
  });
  await expect(pax.groups.leaveGroup(middle)).rejects.toThrow();
  expect(shownMeanwhile).toBe(2);
  expect(groupsOf(pax).map(({ channelId }) => channelId)).toEqual(before);
  await until(() => groupsOf(pax).some(({ latestMessage }) => latestMessage?.text === 'wait'));
});

test('the next user of a phone sees their own groups alone, also while the service fails', async () => {
  formGroup('pax');
  const phone = await openPhone('pax');
  await until(() => groupsOf(phone).length === 1);
  phone.signOut();
  expect(groupsOf(phone)).toEqual([]);
  const id = formGroup('otto');
  // Fails once, which hits the opening of otto's group, as there are no invitations whose members
  // are fetched. The next attempt succeeds.
  jest.spyOn(GroupServiceClient.prototype, 'getMembers').mockRejectedValueOnce(new Error('AWAY'));
  phone.signIn('otto');
  await until(() => groupsOf(phone).length > 0);
  expect(groupsOf(phone).map(({ channelId }) => channelId)).toEqual([id]);
});

test('while group chat is off, no group shows and none is asked for', async () => {
  formGroup('pax');
  const read = jest.spyOn(server.world.groups, 'read');
  const pax = await openPhone('pax', []);
  // Nothing can be polled for when nothing should happen, so a fixed pause gives a wrong request
  // time to show.
  await sleep(50);
  expect(pax.groups.get().data).toBeUndefined();
  expect(read).not.toHaveBeenCalled();
});

test('an invitation that is declined while the connection changes does not come back', async () => {
  const pax = await openPhone('pax');
  server.world.groups.invite('juno', server.world.groups.create('juno', 'TovakGroup'), ['pax']);
  await until(() => invitesOf(pax).length === 1);
  let decline = () => {};
  const held = new Promise<void>((resolve) => (decline = resolve));
  // The server never hears of this answer, so it goes on listing the invitation to the new
  // connection.
  jest.spyOn(GroupServiceClient.prototype, 'declineInvite').mockReturnValue(held);
  const declining = pax.groups.declineInvite(invitesOf(pax)[0]!);
  const lost = pax.groups.get().data;
  server.chat.drop('pax', 1001);
  await until(() => pax.groups.get().data !== lost);
  // Proves that the new connection listed the invitation before the answer came; otherwise the
  // empty list below would mean little.
  expect(invitesOf(pax)).toHaveLength(1);
  decline();
  await declining;
  // The old manager noted the answer in the memory that both share, and the new one filters its
  // list by it.
  expect(invitesOf(pax)).toEqual([]);
});

test('a group that is deleted keeps its people for who still reads it, and invitations to it go once refused', async () => {
  const id = formGroup('marlow', 'otto');
  const otto = await openPhone('otto');
  await until(() => groupsOf(otto).length === 1);
  const { groups } = server.world;
  const invited = groups.create('juno', 'TovakGroup');
  groups.invite('juno', invited, ['otto']);
  await until(() => invitesOf(otto).length === 1);
  groups.delete('juno', id);
  groups.delete('juno', invited);
  await until(() => groupsOf(otto).length === 0);
  // The refusal makes the manager fetch the invitations anew, and the deleted group's is no longer
  // among them.
  await expect(otto.groups.declineInvite(invitesOf(otto)[0]!)).rejects.toThrow();
  expect(invitesOf(otto)).toEqual([]);
  // Otto's own removal takes the conversation away before the paused removals of the others act,
  // so the remembered group keeps all three.
  expect(otto.groups.get().data?.getPeople(id)?.members).toEqual(['juno', 'marlow', 'otto']);
});

test('who is removed from a group and joins again at once belongs to it', async () => {
  const id = formGroup('pax', 'otto', 'marlow');
  const pax = await openPhone('pax');
  await until(() => groupsOf(pax).length === 1);
  const { groups } = server.world;
  for (const playerId of ['otto', 'marlow']) groups.remove('juno', id, playerId);
  groups.invite('juno', id, ['otto']);
  groups.accept('otto', id);
  // The group starts with four. Three is reached when marlow's removal has taken effect, and the
  // names below show that otto stayed or came back.
  await until(() => groupsOf(pax)[0]?.members.length === 3);
  expect(groupsOf(pax)[0]?.members).toEqual(['juno', 'pax', 'otto']);
});
