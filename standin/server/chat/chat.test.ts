/*
 * Plays whole chat scenes against a running server, with small devices that speak the two socket
 * protocols and, for groups, with the service clients. A device collects every frame it gets, and
 * a test takes out the one it waits for, so what is left over can be checked too. The tests also
 * reach into the server's world and chat desk to prepare a scene or disturb it.
 */
import { WebSocket } from 'ws';
import { GrpcApiBase } from '#/net/GrpcApiBase';
import { GrpcWebWrapper } from '#/net/GrpcWebWrapper';
import { createServiceApi } from '#/net/serviceApi';
import { CommunicationType, GroupMembershipChangeType, type Communication } from '#/proto/rtm/chat/chat';
import { ChannelType, type CommunicationV1, MessageType } from '#/proto/rtm/v1/rtm';
import {
  GroupInstanceServiceDefinition,
  GroupMembershipServiceDefinition,
  JoinStatus,
} from '#/proto/pelk/social/groups/v1/groups';
import { tokenFor } from '../callers';
import { startServer, type StandinServer } from '../server';
import { chatFrame, readFrame, rtmFrame, type ChatContent, type RtmContent } from './frames';

let server: StandinServer;
// A new server for every test, as the tests change its limits, refusals and friendships.
beforeEach(async () => {
  server = await startServer({ port: 0 });
  // Makes pax a friend of yuzu and of juno. Nothing here befriends yuzu and juno with each other.
  for (const id of ['yuzu', 'juno']) server.world.social.befriend('pax', id);
});
afterEach(() => server.close());

/**
 * Frames of both protocols land in one list, so each field may be absent.
 */
type Received = Partial<Communication & CommunicationV1>;

/** A device that speaks the chat's protocols and nothing more. */
class Device {
  readonly received: Received[] = [];
  /**
   * Resolves with the close code; the listener is set at once, so a close between two steps of a
   * test is not missed.
   */
  readonly closed: Promise<number>;
  private requestCount = 0;
  /**
   * Run after each arrival; replaced by whichever wait is current.
   */
  private look = () => {};

  constructor(private readonly socket: WebSocket) {
    this.closed = new Promise((resolve) => socket.on('close', resolve));
    socket.on('message', (data: Buffer) => {
      const { chat, rtm } = readFrame(data);
      this.received.push(chat ?? rtm);
      this.look();
    });
  }

  static async open(path = '/websocket'): Promise<Device> {
    const socket = new WebSocket(server.origin.replace('http', 'ws') + path);
    // Listens for errors too, so a failed connection rejects instead of hanging the test.
    await new Promise((resolve, reject) => socket.on('open', resolve).on('error', reject));
    return new Device(socket);
  }

  /**
   * Opens a connection and logs in with a new session, as no session key is sent.
   */
  static async of(playerId: string): Promise<Device> {
    const device = await Device.open();
    await device.logIn({ token: tokenFor(playerId) });
    return device;
  }

  /**
   * A refused login gives undefined here; a test that needs the reason calls the request itself.
   */
  async logIn(loginRequestV3: RtmContent['loginRequestV3']): Promise<string | undefined> {
    const { success } = await this.rtm({ loginRequestV3 });
    return success?.loginV3Response?.sessionKey;
  }

  /**
   * Both protocols draw on one counter, so an id is never used twice on a device and the answer
   * can be found by it alone.
   */
  rtm(content: RtmContent): Promise<Received> {
    const requestId = String(this.requestCount++);
    this.socket.send(rtmFrame({ requestId, ...content }));
    return this.next((message) => message.requestId === requestId);
  }

  chat(type: CommunicationType, content: ChatContent): Promise<Received> {
    const requestId = String(this.requestCount++);
    this.socket.send(chatFrame({ header: { type, requestId }, ...content }));
    return this.next((message) => message.header?.requestId === requestId);
  }

  subscribe = (channelId: string) =>
    this.chat(CommunicationType.SUBSCRIBE_REQUEST, { subscribeRequest: { channelId } });

  publish = (channelId: string, text: string) =>
    this.chat(CommunicationType.PUBLISH_TEXT_REQUEST, { publishTextRequest: { channelId, text } });

  history = (channelId: string, recordCount: number) =>
    this.chat(CommunicationType.HISTORY_REQUEST, { historyRequest: { channelId, recordCount } });

  /** Waits for the first message, old or new, that fits, and takes it. */
  next(fits: (message: Received) => boolean): Promise<Received> {
    // There is one slot for a waiting check, so a device should wait for one message at a time.
    // The first look runs at once, since the message may already have arrived.
    return new Promise((resolve) => {
      this.look = () => {
        const index = this.received.findIndex(fits);
        if (index >= 0) resolve(this.received.splice(index, 1)[0] as Received);
      };
      this.look();
    });
  }
}

const textOf = (message: Received) => message.channelMessage?.textMessage?.text;

test('two players open a channel, see each other type and write, and find what they missed', async () => {
  const [yuzu, pax] = [await Device.of('yuzu'), await Device.of('pax')];
  const opened = await yuzu.rtm({ chatInitiate: { players: [{ playerId: 'pax' }], crossGame: true } });
  const channelId = opened.success?.chatInitiateSuccess?.channel?.channelId ?? '';
  // The one who opens the channel gets the invitation as well, and before either device has
  // subscribed.
  for (const device of [yuzu, pax]) {
    const { notification } = await device.next((message) => message.notification?.type === 'CHAT_INVITE');
    expect(JSON.parse(notification?.payload ?? '')).toMatchObject({
      from: { playerId: 'yuzu' },
      channel: { id: channelId, type: 'INVITE_CHANNEL', crossGame: true },
    });
    await device.subscribe(channelId);
  }
  const { chatMembers } = await pax.rtm({ chatMembersRequest: { channelId: [channelId] } });
  expect(chatMembers?.players.map(({ player }) => player?.playerId)).toEqual(['pax', 'yuzu']);

  await yuzu.rtm({ chatTypingEventRequest: { channelId } });
  // Typing reaches pax only because of the subscription made in the loop above.
  await pax.next((message) => message.channelMessage?.chatTypingEvent?.fromPlayer?.playerId === 'yuzu');
  const { publishResponse } = await yuzu.publish(channelId, 'hello');
  // The writer gets the message back too, with the same id that the publish answer gave.
  for (const device of [yuzu, pax]) {
    const { channelMessage } = await device.next((message) => textOf(message) === 'hello');
    expect(channelMessage).toMatchObject({ messageId: publishResponse?.messageId, channelId });
  }
  // Everything yuzu got has been taken out by now, so this shows that yuzu was not told of their
  // own typing.
  expect(yuzu.received).toEqual([]);

  // Without a close code the line is cut. The next message is therefore written while pax has no
  // connection.
  server.chat.drop('pax');
  await pax.closed;
  await yuzu.publish(channelId, 'are you there?');
  const back = await Device.of('pax');
  const listed = async () => {
    const chatChannelsRequestV2 = { channelTypes: [ChannelType.INVITE_CHANNEL] };
    const { chatChannels } = await back.rtm({ chatChannelsRequestV2 });
    return chatChannels?.channels.find((channel) => channel.channelId === channelId);
  };
  // Both messages count as unread, although "hello" reached the old device live: only a read mark
  // lowers the count.
  expect(await listed()).toMatchObject({
    unreadMessageCount: 2,
    lastMessageInfo: { text: 'are you there?', player: { playerId: 'yuzu' } },
  });
  await back.rtm({ chatChannelUpdate: { channelId, lastReadTimestamp: new Date().toISOString() } });
  expect(await listed()).toMatchObject({ unreadMessageCount: 0 });
  const { historyResponse } = await back.history(channelId, 100);
  // Newest first, and including what was written while pax was away.
  expect(historyResponse?.messages.map(({ textMessage }) => textMessage?.text)).toEqual([
    'are you there?',
    'hello',
  ]);
  // Zero must mean none, not no limit.
  expect((await back.history(channelId, 0)).historyResponse?.messages).toEqual([]);
});

test('nobody reads, writes or is in a chat that is not theirs', async () => {
  // Opened directly in the world, so no device is logged in yet.
  const { id: channelId } = server.world.channels.open('yuzu', ['pax']);
  const stranger = await Device.open();
  expect((await stranger.rtm({ chatMembersRequest: { channelId: [channelId] } })).error).toMatchObject({
    errorCode: 'UNAUTHENTICATED',
  });
  const ofYuzu = await (await Device.open()).logIn({ token: tokenFor('yuzu') });
  // The key exists but belongs to yuzu, so juno's token cannot resume it.
  expect(await stranger.logIn({ token: tokenFor('juno'), sessionKey: ofYuzu })).toBeUndefined();
  // The same socket can still log in properly; a refused login does not end it.
  expect(await stranger.logIn({ token: tokenFor('juno') })).toBeTruthy();
  const refused = { success: false, errorCode: 'PERMISSION_DENIED' };
  expect((await stranger.subscribe(channelId)).subscribeResponse).toMatchObject(refused);
  expect((await stranger.history(channelId, 1)).historyResponse).toMatchObject(refused);
  expect((await stranger.publish(channelId, 'hi')).publishResponse).toMatchObject(refused);

  // A channel between juno and yuzu, whom the setup did not befriend. Juno is a member here, yet
  // the regular message is refused and only the quick one passes.
  const { id: unknown } = server.world.channels.open('juno', ['yuzu']);
  const { QUICK_MESSAGE, REGULAR_MESSAGE } = MessageType;
  for (const messageType of [REGULAR_MESSAGE, QUICK_MESSAGE]) {
    const publishTextRequest = { channelId: unknown, text: 'hi', messageType };
    const reply = await stranger.chat(CommunicationType.PUBLISH_TEXT_REQUEST, { publishTextRequest });
    expect(reply.publishResponse?.success).toBe(messageType === QUICK_MESSAGE);
  }

  // Yuzu stays a member of the channel, but after the block can neither write nor show typing.
  server.world.social.block('pax', 'yuzu');
  const yuzu = await Device.of('yuzu');
  expect((await yuzu.publish(channelId, 'hi')).publishResponse).toMatchObject({ success: false });
  expect((await yuzu.rtm({ chatTypingEventRequest: { channelId } })).error).toBeTruthy();
  // Shows that the refused messages of both juno and yuzu left nothing behind.
  expect(server.world.channels.channel('pax', channelId).messages).toEqual([]);
});

test('a session outlives its connection, gives way to another, and moves when it is asked to', async () => {
  // Connects by another path than the other devices do; the token still names the player.
  const first = await Device.open('/api/default/juno');
  const token = tokenFor('juno');
  const sessionKey = await first.logIn({ token });
  const second = await Device.open();
  // The same key comes back, so the session moved to the second device, and the first is closed in
  // order with 1000.
  expect(await second.logIn({ token, sessionKey, reconnect: true })).toBe(sessionKey);
  expect(await first.closed).toBe(1000);

  // The second device already uses up the limit of 1, so the third is refused and told which
  // session is in the way.
  server.chat.sessionLimit = 1;
  const third = await Device.open();
  const { error } = await third.rtm({ loginRequestV3: { token } });
  expect(error?.loginError?.connectedSessions).toMatchObject([{ sessionKey }]);
  // Naming that session to be cut off makes room: 1 connected minus 1 forced off leaves 0, which
  // is below the limit. The third device gets a new session, not the old key.
  const newKey = await third.logIn({ token, forceDisconnectSessionKey: sessionKey });
  expect(newKey).toBeTruthy();
  await second.closed;

  server.chat.askToReconnect('juno');
  const { reconnectRequest } = await third.next((message) => !!message.reconnectRequest);
  // An open socket without a login is no session, so this does not touch the limit.
  const fourth = await Device.open();
  // The limit is still 1, so the old line has to go before the fourth device can log in with the
  // key from the reconnect request.
  server.chat.drop('juno', 1001);
  expect(await third.closed).toBe(1001);
  expect(await fourth.logIn({ token, sessionKey: reconnectRequest?.sessionKey })).toBe(
    reconnectRequest?.sessionKey,
  );
});

test('the chat can be slow, and can say no', async () => {
  const juno = await Device.of('juno');
  const { id } = server.world.channels.open('juno', ['pax']);
  // Until released, all frames for juno queue up in the desk.
  const release = server.chat.hold('juno');
  const answer = juno.publish(id, 'slow');
  // Asks the world, not the device, whether the message is in. The server runs in this same
  // process, so each turn of the event loop lets it work.
  while (!server.world.channels.channel('pax', id).messages.length) await new Promise(setImmediate);
  // Only chat frames have a header, so notifications do not count. The message is stored, but juno
  // has not heard of it.
  expect(juno.received.filter((message) => message.header)).toEqual([]);
  release();
  expect((await answer).publishResponse).toMatchObject({ success: true });

  // Refuses by the request's name and lets all else through.
  server.chat.refusal = (request) => (request === 'publishTextRequest' ? 'NOT_NOW' : undefined);
  expect((await juno.publish(id, 'no')).publishResponse).toMatchObject({ errorMessage: 'NOT_NOW' });
  server.chat.refusal = () => 'CLOSED';
  // The refusal now covers connecting as well. The socket opens and is cut at once without a close
  // frame, which a client reports as 1006.
  expect(await (await Device.open()).closed).toBe(1006);
});

test('a group forms, writes, and ends, and every member hears of it at once', async () => {
  const { JOIN, LEAVE, KICKED } = GroupMembershipChangeType;
  // Gives a player both ways in: service calls with a token, and a chat device on which the
  // effects of those calls are heard.
  const join = async (playerId: string) => {
    const client = new GrpcWebWrapper(server.origin.replace('http://', ''), false, () => ({
      authorization: `Bearer ${tokenFor(playerId)}`,
    }));
    const device = await Device.of(playerId);
    return {
      device,
      me: { playerEntityId: { playerId: { id: playerId } } },
      groups: createServiceApi(new GrpcApiBase(), () => client, GroupInstanceServiceDefinition),
      membership: createServiceApi(new GrpcApiBase(), () => client, GroupMembershipServiceDefinition),
      // Waits for a membership change of the given kind that concerns the given player, whoever is
      // listening.
      hears: (type: GroupMembershipChangeType, targetId: string) =>
        device.next(({ channelMessage }) => {
          const change = channelMessage?.membershipChange;
          return change?.type === type && change.targetPlayer?.playerId === targetId;
        }),
    };
  };
  const [juno, otto, wren] = [await join('juno'), await join('otto'), await join('wren')];
  const groupTypeId = { typeId: 'TovakGroup' };
  const { groupId } = await juno.groups.CreateGroup({ ...juno.me, groupTypeId });
  const channelId = groupId?.id ?? '';
  const inGroup = { groupId };
  // Juno subscribes before anybody is invited, and so can hear the others join.
  await juno.device.subscribe(channelId);
  await juno.membership.BatchCreateInviteToJoinGroup({
    ...inGroup,
    inviterId: juno.me.playerEntityId,
    inviteeIds: [otto.me.playerEntityId, wren.me.playerEntityId],
  });
  for (const { device, membership, me } of [otto, wren]) {
    // The invitation arrives without a subscription, as it goes to the player and not to the
    // channel.
    await device.next((message) => message.notification?.type === 'GROUP_INVITATION_SENT');
    expect(await membership.GetPendingInvitesForPlayer({ ...me, groupTypeId: [groupTypeId] })).toMatchObject({
      pendingInvitesForPlayer: [{ groupId, id: juno.me.playerEntityId }],
    });
    // An invitation alone does not open the channel; only after accepting it does the subscription
    // below work.
    expect((await device.subscribe(channelId)).subscribeResponse?.success).toBe(false);
    expect(await membership.AcceptInviteToJoinGroup({ ...me, ...inGroup })).toEqual({
      joinStatus: JoinStatus.JOIN_STATUS_JOINED,
    });
    await device.subscribe(channelId);
  }
  await juno.hears(JOIN, 'wren');
  // Wren subscribed only after joining, so this one came because a player's own change is sent
  // without a subscription.
  await wren.hears(JOIN, 'wren');

  await otto.device.publish(channelId, 'all here');
  await juno.device.next((message) => textOf(message) === 'all here');
  // Otto is a member, but juno created the group.
  await expect(otto.groups.DeleteGroup({ ...otto.me, ...inGroup })).rejects.toThrow(/may not/);
  // Otto is both the one who asks and the one removed, so the others hear LEAVE and not KICKED.
  await otto.membership.RemoveMember({
    ...otto.me,
    ...inGroup,
    targetEntityId: otto.me.playerEntityId,
  });
  await juno.hears(LEAVE, 'otto');
  await juno.groups.DeleteGroup({ ...juno.me, ...inGroup });
  // Ending the group removes those who are left, and each hears of their own removal, juno
  // included.
  await wren.hears(KICKED, 'wren');
  await juno.hears(KICKED, 'juno');
  // Nothing of the group can be asked for any more, not even by a former member.
  await expect(wren.membership.GetGroupMembershipDetails({ ...wren.me, ...inGroup })).rejects.toThrow(
    /GROUP_NOT_FOUND/,
  );
});
