import { readFileSync } from 'node:fs';
import { request as httpRequest } from 'node:http';
import { request as httpsRequest } from 'node:https';
import type { Socket } from 'node:net';
import { join } from 'node:path';
import { WebSocket as NodeWebSocket } from 'ws';
import { DevserviceGrpcApi } from '#/net/devservice/DevserviceGrpcApi';
import { frame, FrameReader } from '#/net/frames';
import { GrpcStatus } from '#/net/GrpcError';
import { GrpcApiBase } from '#/net/GrpcApiBase';
import { GrpcWebWrapper } from '#/net/GrpcWebWrapper';
import { createServiceApi, type ServiceDefinition } from '#/net/serviceApi';
import { PushNotificationPreferencesServiceDefinition } from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { ListUpdate } from '#/proto/common/v1/common';
import { GetPersonaInfoResponse } from '#/proto/native/identity/identity';
import { FriendRecommendationsDefinition } from '#/proto/pelk/friendrecommendations/v1/friendrecommendations';
import { SubscriptionType } from '#/proto/pelk/friends/v2/friends';
import { GameInviteNotificationType } from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import { ClientInfo, Operation, PresenceUpdate } from '#/proto/pelk/social/presence/v1/presence';
import { UnifiedMessagingDefinition } from '#/proto/pelk/um/v1/um';
import type { BaseStream } from '#/streams/BaseStream';
import { SocketStreamClient } from '../shell/SocketStreamClient';
import { tokenFor } from './callers';
import { startServer, type StandinServer } from './server';
import { wordsFor } from './world/words';
import { World } from './world/world';

let server: StandinServer;
beforeAll(() => {
  // The push test opens the global `WebSocket`, which not every runtime has. The one from `ws`
  // steps in only where there is none.
  globalThis.WebSocket ??= NodeWebSocket as unknown as typeof WebSocket;
});
beforeEach(async () => {
  // Port 0 lets the system pick a free port, so addresses have to be built from `server.origin`.
  server = await startServer({ port: 0 });
});
// The result of `close` is returned so that Jest waits for it before the next test starts.
afterEach(() => server.close());

const me = (id: string) => ({ entityId: { playerId: { id } } });
/**
 * The acting player comes first: pair('yuzu', 'juno') is yuzu doing something about juno.
 */
const pair = (id: string, targetId: string) => ({
  ...me(id),
  targetEntityId: { playerId: { id: targetId } },
});

/**
 * The client wants host and port without the scheme. A token given by the caller replaces the
 * valid one made for `playerId`, which lets the refusal tests sign in with a bad one.
 */
function clientOf(playerId: string, Client = GrpcWebWrapper, token = tokenFor(playerId)): GrpcWebWrapper {
  const address = server.origin.replace('http://', '');
  return new Client(address, false, () => ({ authorization: `Bearer ${token}` }));
}

/**
 * Takes the arguments of `clientOf`, so a test can swap the transport or the token here too.
 */
const signIn = (...who: Parameters<typeof clientOf>) => new DevserviceGrpcApi(clientOf(...who));

/**
 * Looks every 5 ms and has no limit of its own; if the condition stays false, the test ends by
 * Jest's timeout. A condition that already holds costs no wait.
 */
async function until(isSo: () => boolean): Promise<void> {
  while (!isSo()) await new Promise((resolve) => setTimeout(resolve, 5));
}

/** Starts a stream; `next` waits for the first item, old or new, that fits, and takes it. */
function read<T>(stream: BaseStream<T>) {
  const items: T[] = [];
  // Does nothing until `next` is called; items that arrive before then are just collected.
  let look = () => {};
  stream.data.subscribe((item) => {
    // The item has to be stored before `look` runs, as `look` searches `items` and not the new
    // arrival.
    items.push(item);
    look();
  });
  // Started only after subscribing, so that the first item is not missed.
  stream.start();
  return {
    items,
    close: () => stream.close(),
    next: (fits: (item: T) => boolean) =>
      new Promise<T>((resolve) => {
        // There is room for one waiting call: a further `next` replaces `look`, so await one
        // before making another. Items that do not fit stay in `items`, where a test can inspect
        // them.
        look = () => {
          const index = items.findIndex(fits);
          if (index >= 0) resolve(items.splice(index, 1)[0] as T);
        };
        // Looks at once, because the item may have come before the call; otherwise the promise
        // would wait for another arrival.
        look();
      }),
  };
}

test('two players become friends, and each hears of every step', async () => {
  const [juno, yuzu] = [signIn('juno'), signIn('yuzu')];
  const { SUBSCRIPTION_TYPE_FRIEND_LIST, SUBSCRIPTION_TYPE_RECEIVED_INVITE_LIST } = SubscriptionType;
  // The spy still calls the real `onChange`; it only shows when the server has begun to listen to
  // the world on behalf of the stream.
  const listening = jest.spyOn(server.world.social, 'onChange');
  const heard = read(
    yuzu.FriendsNotificationsService.StreamNotifications({
      ...me('yuzu'),
      subscriptionTypes: [SUBSCRIPTION_TYPE_FRIEND_LIST, SUBSCRIPTION_TYPE_RECEIVED_INVITE_LIST],
    }),
  );
  // Starting a stream does not mean the server has handled it yet. An invite sent too early could
  // go by unheard, and `next` would then wait in vain.
  await until(() => listening.mock.calls.length > 0);

  const invites = [{ ...me('yuzu'), inviteTags: { invite_surface: 'player-search' } }];
  await expect(juno.Invites.BatchSendFriendInvites({ ...me('juno'), invites })).resolves.toEqual({
    inviteStatus: { yuzu: { success: true, errorDetail: undefined } },
  });
  const { receivedInviteListNotification } = await heard.next(
    (item) => !!item.receivedInviteListNotification,
  );
  expect(receivedInviteListNotification).toMatchObject({
    friendInviteDetails: {
      entity: { displayName: 'JunoMarsh' },
      inviteTags: { invite_surface: 'player-search' },
    },
    listUpdate: ListUpdate.LIST_UPDATE_ITEM_ADDED,
  });

  await yuzu.Invites.AcceptReceivedFriendInvite(pair('yuzu', 'juno'));
  // Yuzu hears of the new friend on the stream, while juno's side is checked by listing friends,
  // so both ends of the friendship are covered.
  await heard.next((item) => item.friendListNotification?.friend?.entity?.id?.playerId?.id === 'juno');
  const { friends } = await juno.Friends.ListFriends(me('juno'));
  expect(friends.map(({ entity }) => entity?.displayName)).toContain('YuzuSoda');
  // Accepting used up the invitation, so doing it again has to fail instead of passing silently.
  await expect(yuzu.Invites.AcceptReceivedFriendInvite(pair('yuzu', 'juno'))).rejects.toThrow(
    /INVITATION_NOT_FOUND/,
  );
  heard.close();
});

// The same story runs over both transports, as the streams must behave alike whichever client
// carries them.
test.each([
  ['requests', GrpcWebWrapper],
  ['sockets', SocketStreamClient],
])('friends see each other come, change and go (over %s)', async (_, Client) => {
  // The order matters: the session comes first because its token names it in the later calls, and
  // the friends are subscribed to before the stream opens.
  const connect = async (playerId: string) => {
    const { PresenceService } = signIn(playerId, Client);
    const clientInfo = { playerNetworkId: { id: 'ORVEL' }, devicePlatformId: { id: 'ANDROID' } };
    const { presenceSessionToken } = await PresenceService.CreatePresenceSession({ clientInfo });
    await PresenceService.SubscribeToFriendsPresence({ presenceSessionToken });
    const stream = read(PresenceService.ConnectToPresenceSession({ presenceSessionToken }));
    // Waits for a notice about this player with this online state, skipping others, and returns
    // only its session part.
    const nextOf = async (id: string, online: boolean) =>
      (
        await stream.next(({ presenceNotification: found }) => {
          const session = found?.sessionNotification;
          return found?.playerId?.id === id && session?.online === online;
        })
      ).presenceNotification?.sessionNotification;
    return { ...stream, PresenceService, presenceSessionToken, nextOf };
  };
  // Marlow is online in a fresh world, so juno hears of him on connecting, without anything having
  // happened.
  const juno = await connect('juno');
  expect(await juno.nextOf('marlow', true)).toMatchObject({
    client: { productId: { id: 'gla6' } },
    updated: false,
  });

  const bram = await connect('bram');
  await juno.nextOf('bram', true);
  // The number only has to be recognisable: it is looked for again in the notice that bram has
  // gone.
  const reachable = { operation: Operation.OPERATION_UPDATE, value: { integerValue: 1_800_000_000 } };
  await bram.PresenceService.PartialUpdatePresenceSession({
    presenceSessionToken: bram.presenceSessionToken,
    presenceUpdate: { properties: { tovak_mobileLastSeenReachable: reachable } },
  });
  // Closing the stream is what takes bram offline. The properties he set before must still be in
  // that last notice.
  bram.close();
  expect(await juno.nextOf('bram', false)).toMatchObject({
    properties: { tovak_mobileLastSeenReachable: { integerValue: 1_800_000_000 } },
  });

  // The friendship begins while juno's stream is already open, so the subscription to friends has
  // to pick up pax without being renewed.
  server.world.social.acceptRequest('juno', 'pax');
  await juno.nextOf('pax', true);

  // Marlow and pax are now also watched by name. That matters for the block below, which has to
  // silence marlow on this path as well as among the friends.
  await juno.PresenceService.SubscribeToPlayersPresence({
    presenceSessionToken: juno.presenceSessionToken,
    targetPlayerIds: [{ id: 'marlow' }, { id: 'pax' }],
  });
  await juno.nextOf('pax', true);
  server.world.social.block('marlow', 'juno');
  server.world.presence.leave('marlow');
  // Sable leaves after marlow and serves as a marker: once her notice is here, one about marlow
  // would have come before it. Without her, the check could pass merely because it ran too early.
  server.world.presence.leave('sable');
  await juno.nextOf('sable', false);
  // `items` still holds what no `next` has taken, so a notice of marlow going offline would show
  // up here.
  const fromMarlow = juno.items.filter((item) => item.presenceNotification?.playerId?.id === 'marlow');
  expect(fromMarlow.map((item) => item.presenceNotification?.playerOnline)).not.toContain(false);
  juno.close();
});

test('who reloads the app and leaves it is gone', () => {
  const { presence } = new World();
  const client = ClientInfo.fromPartial({});
  const shown = PresenceUpdate.fromPartial({ properties: { tovak_mobileLastSeenReachable: {} } });
  // The first round leaves its session undeleted and the second deletes its own. Wren must be gone
  // afterwards, so the session left from the first round may not keep them around.
  for (const isReload of [false, true]) {
    const { id } = presence.createAppSession('wren', client);
    presence.replacePresence('wren', id, shown);
    // `attach` returns the function that detaches again; calling it at once stands for a stream
    // that opens and closes.
    presence.attach('wren', id, () => {})();
    if (isReload) presence.deleteAppSession('wren', id);
  }
  expect(presence.isAround('wren')).toBe(false);
});

test('a window that starts beside another keeps its session, until it is long gone', () => {
  const { presence } = new World();
  const create = () => presence.createAppSession('wren', ClientInfo.fromPartial({})).id;
  // Both sessions exist before either is attached, so creating the second must not discard the
  // first as unused.
  const [first, second] = [create(), create()];
  presence.attach('wren', second, () => {});
  expect(() => presence.watchFriends('wren', first)).not.toThrow();
  // `Date.now()` in the argument still reads the real clock, since the fixed value is set only
  // afterwards. From here on the clock stands a minute ahead.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  // Creating a session is what clears out old ones. The first was not attached and goes, while the
  // second is attached and stays.
  create();
  // The real time is back before the checks, so a session that is missing now was removed by
  // `create` and not by the lookup.
  jest.restoreAllMocks();
  expect(() => presence.watchFriends('wren', second)).not.toThrow();
  expect(() => presence.watchFriends('wren', first)).toThrow('No presence session');
});

test('who appears offline leaves no trace of having been online', () => {
  const { presence } = new World();
  const before = presence.lastSeenOnline('wren');
  const { id } = presence.createAppSession('wren', ClientInfo.fromPartial({}));
  presence.replacePresence('wren', id, PresenceUpdate.fromPartial({ appearOffline: true }));
  // Detaching and deleting are both moments at which a visible player's last time online could be
  // noted, so the test goes through both.
  presence.attach('wren', id, () => {})();
  presence.deleteAppSession('wren', id);
  expect(presence.lastSeenOnline('wren')).toBe(before);
});

// The calls are wrapped in functions because the table is built while the file loads, before
// `beforeEach` has started a server.
test.each<[string, GrpcStatus, () => Promise<unknown>]>([
  [
    'no token',
    GrpcStatus.UNAUTHENTICATED,
    () => signIn('juno', GrpcWebWrapper, '').Friends.ListFriends(me('juno')),
  ],
  [
    'an old token',
    GrpcStatus.UNAUTHENTICATED,
    () => signIn('juno', GrpcWebWrapper, tokenFor('juno', -1)).Friends.ListFriends(me('juno')),
  ],
  [
    'acting for another',
    GrpcStatus.PERMISSION_DENIED,
    () => signIn('juno').Friends.ListFriends(me('marlow')),
  ],
  ['what is not served', GrpcStatus.UNIMPLEMENTED, () => signIn('juno').PartyService.getParty({})],
  [
    'another player’s presence session',
    GrpcStatus.PERMISSION_DENIED,
    async () => {
      // Marlow signs in properly as himself; only the session token belongs to juno, so the
      // refusal must come from the owner of the session.
      const { presenceSessionToken } = await signIn('juno').PresenceService.CreatePresenceSession({
        clientInfo: {},
      });
      return signIn('marlow').PresenceService.SubscribeToFriendsPresence({ presenceSessionToken });
    },
  ],
])('refuses %s', async (_, code, call) => {
  await expect(call()).rejects.toMatchObject({ code });
});

test('cards, search and games answer as the app asks', async () => {
  const { PlayerCardService, PlayerSearch, CrossplayVendraService } = signIn('juno');
  const cards = read(
    PlayerCardService.BatchGetPlayerCards({
      playerIds: [{ id: 'wren' }, { id: 'nobody' }],
      playerNetworkIds: [{ id: 'ORVEL' }, { id: 'STEAM' }],
    }),
  );
  // Wren has a persona on both networks asked for, and they come back in the order of the request.
  const wren = await cards.next(({ playerId }) => playerId?.id === 'wren');
  expect(wren.personas.map(({ displayName }) => displayName?.value)).toEqual(['WrenOverdrive', 'Wren#2207']);
  const avatar = await fetch(wren.avatarUrls[1]?.value ?? '');
  expect(avatar.headers.get('content-type')).toBe('image/png');
  // An unknown player gets an item with an error of their own, and the stream goes on for the
  // others.
  expect(await cards.next(({ playerId }) => playerId?.id === 'nobody')).toMatchObject({
    errorDetail: { reason: 'PLAYER_NOT_FOUND' },
  });

  // The query is in small letters although the name is Wren#2207, so case must not matter. The
  // second spelling, without the sign, must not bring the same persona twice.
  const query = { value: 'displayName="wren#2207" OR displayName="wren2207"' };
  const { personas } = await PlayerSearch.SearchPlayers({ query });
  expect(personas).toMatchObject([{ pidId: { value: 'wren' }, nameSpaceName: { value: 'steam' } }]);

  const { response } = await CrossplayVendraService.GetProduct({
    productId: { id: 'vel6' },
    locale: 'en-us',
  });
  // The empty object fits any asset, but the length of the list counts: there must be exactly two.
  expect(response).toMatchObject({ displayName: 'Veldra 26', assets: [{ type: 'game-title-logo' }, {}] });
});

test('a game invite reaches a friend while its sender plays, and goes when it is dismissed', async () => {
  const { gameInvites, presence } = server.world;
  const juno = signIn('juno').GameInviteService;
  const heard = read(juno.SubscribeToReceivedGameInviteNotifications({ playerId: { id: 'juno' } }));
  // Waits for a notice of this kind from this sender and returns the invite inside it.
  const next = async (type: GameInviteNotificationType, senderId: string) => {
    const { gameInviteNotification } = await heard.next(
      ({ gameInviteNotification: found }) =>
        found?.gameInviteNotificationType === type && found.gameInvite?.senderPlayerId?.id === senderId,
    );
    return gameInviteNotification?.gameInvite;
  };
  // Kestrel's invite is part of a fresh world and arrives as an existing one. Waiting for it also
  // shows that the stream is live before marlow sends his.
  await next(GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_EXISTING, 'kestrel');
  // An invite is for the game its sender is playing, so bram, who plays nothing, cannot send one.
  expect(() => gameInvites.send('bram', 'juno', 'party')).toThrow(/plays nothing/);

  gameInvites.send('marlow', 'juno', 'party');
  expect(await next(GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_ADDED, 'marlow')).toMatchObject({
    senderProductId: { id: 'gla6' },
    gameJoinTokenTypes: ['party'],
    revokeTimestamp: undefined,
    properties: { partyCrossplaySetting: { integerValue: 0 } },
  });
  // Marlow's invite was for 'gla6'; when he moves on to 'vel6' it is revoked, though it can still
  // be looked up until juno dismisses it.
  presence.play('marlow', { device: 'PS5', productId: 'vel6' });
  const revoked = await next(GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_REVOKED, 'marlow');
  expect(revoked?.revokeTimestamp?.seconds).toBeGreaterThan(0);

  // The invite exists but was not sent to sable. She gets the same answer as for an unknown id,
  // and the invite stays in place for juno.
  const gameInviteId = revoked?.gameInviteId ?? '';
  await expect(
    signIn('sable').GameInviteService.RejectGameInvite({ playerId: { id: 'sable' }, gameInviteId }),
  ).rejects.toThrow(/GAME_INVITE_NOT_FOUND/);
  await juno.RejectGameInvite({ playerId: { id: 'juno' }, gameInviteId });
  await next(GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_REMOVED, 'marlow');
  heard.close();
});

test('a player learns whom they may know, and why', async () => {
  const client = clientOf('juno');
  // Builds the API for a single service definition, for the services that are not reached through
  // `signIn` here.
  const serve = <D extends ServiceDefinition>(definition: D) =>
    createServiceApi(new GrpcApiBase(), () => client, definition);
  const recommendations = serve(FriendRecommendationsDefinition);
  const recommended = async () => {
    const stream = recommendations.ListFriendRecommendationsStreaming({
      ...me('juno'),
      recommendationEngineRequest: { locale: 'de-DE' },
    });
    const { items } = read(stream);
    // This stream ends by itself once the list is complete, so its end is awaited instead of a
    // particular item.
    await new Promise<void>((resolve) => stream.end.subscribe(() => resolve()));
    return items.map(({ friendRecommendation }) => ({
      id: friendRecommendation?.entityId?.playerId?.id ?? '',
      reason: friendRecommendation?.recommendationReason,
    }));
  };
  const [first, ...others] = await recommended();
  expect(others.length).toBeGreaterThan(5);
  expect(first?.id).toBe('ines');
  expect(first?.reason?.mutualFriends.map(({ playerId }) => playerId?.id)).toEqual([
    'marlow',
    'otto',
    'kestrel',
  ]);
  // The request asked for German, so the language is named in German: Portugiesisch.
  expect(first?.reason?.additionalContext).toMatchObject({
    install_country: 'Portugal',
    first_language: 'Portugiesisch',
  });
  await recommendations.DismissFriendRecommendation(pair('juno', 'ines'));
  // A pending request takes a player off the list just as a dismissal does. The others must keep
  // their order, which is why whole lists are compared.
  server.world.social.sendRequest('juno', 'saffi');
  const ids = (await recommended()).map(({ id }) => id);
  expect(ids).toEqual(others.map(({ id }) => id).filter((id) => id !== 'saffi'));

  const met = read(recommendations.ListRecentlyMetPlayerStreaming({ ...me('juno'), productIds: ['vel6'] }));
  const yuzu = await met.next(
    ({ recentlyMetPlayer }) => recentlyMetPlayer?.entityId?.playerId?.id === 'yuzu',
  );
  expect(yuzu.recentlyMetPlayer?.additionalContext).toMatchObject({ met_player_type: 'same_team' });

  // Candidates travel as nested protobuf values, so a bare id has to be wrapped as a text field of
  // a struct.
  const candidate = (id: string) => ({ structValue: { fields: { id: { stringValue: id } } } });
  const { triggers } = await serve(UnifiedMessagingDefinition).RetrieveInGameMessages({
    playerIdMap: { brannicId: 'juno' },
    triggerIds: ['3675'],
    gameState: {
      locale: { stringValue: 'en-US' },
      candidates: { listValue: { values: [candidate('yuzu'), candidate('north')] } },
    },
  });
  const values = triggers[0]?.actions[0]?.actions.invite_ui_context?.listValue?.values ?? [];
  // There is one value per candidate, in the order sent: yuzu has no country to show but still
  // keeps her place before north.
  expect(values.map(({ structValue }) => structValue?.fields.install_country?.stringValue)).toEqual([
    undefined,
    'Canada',
  ]);
});

test('GIFs are found by page, by words and by id, and drawn in every size', async () => {
  interface Page {
    data: {
      data: { id: number; file: Record<string, { gif: { url: string; width: number; height: number } }> }[];
    };
  }
  // The inner `data` is the list of GIFs and the outer one the page around it; the outer is
  // unwrapped here, so callers read `.data` for the list.
  const get = async (question: string) => {
    const answer = await fetch(`${server.origin}/api/v1/${'k'.repeat(64)}/gifs/${question}`);
    return ((await answer.json()) as Page).data;
  };
  // With 20 to a page, the first has a successor and the second has none, so these checks hold for
  // 21 to 40 trending GIFs. Adding more would break the second one.
  expect(await get('trending?per_page=20&page=1')).toMatchObject({ current_page: 1, has_next: true });
  expect(await get('trending?per_page=20&page=2')).toMatchObject({ current_page: 2, has_next: false });
  const [found] = (await get('search?q=good%20game')).data;
  // Two ids are asked for, but only the found GIF may come back, so id 1 must add no entry.
  expect((await get(`items?ids=1,${found?.id}`)).data).toEqual([found]);
  expect(Object.keys(found?.file ?? {})).toEqual(['xs', 'sm', 'md', 'hd']);
  const { url = '', width, height } = found?.file.xs?.gif ?? {};
  const picture = Buffer.from(await (await fetch(url)).arrayBuffer());
  // A GIF begins with six bytes of signature, followed by width and height as 16-bit numbers, low
  // byte first. They must match the sizes promised in the answer.
  expect([picture.toString('latin1', 0, 6), picture.readUInt16LE(6), picture.readUInt16LE(8)]).toEqual([
    'GIF89a',
    width,
    height,
  ]);
});

test('malformed reports are refused and named in the log', async () => {
  // Silences the log and records it, as the warnings are part of what is tested.
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const post = (path: string, body: unknown) =>
    fetch(server.origin + path, {
      method: 'POST',
      headers: { 'api-key': 'key' },
      body: JSON.stringify(body),
    });
  // Complete except for `eventType`, which the posts below add, so nothing else can be the reason
  // for a refusal.
  const metric = {
    deviceId: 'd',
    platform: 'android',
    env: 'dev',
    locale: 'en-us',
    state: 'active',
    createdAt: 1,
  };

  expect((await post('/v1/accounts/1/events', [{ ...metric, eventType: 'tovak_mobile_push' }])).status).toBe(
    200,
  );
  expect(server.reports.metrics).toHaveLength(1);
  expect((await post('/v1/accounts/1/events', [{ ...metric, eventType: 'push' }])).status).toBe(400);
  // This batch already fails at its head, which lacks `sid`, before the entry in `events` is
  // looked at.
  expect((await post('/veskEvents', { events: ['QUEUED_EVENTS_PLACEHOLDER'] })).status).toBe(400);
  // `String` joins the arguments of a call into one text. Two entries are expected for three
  // posts, so the good one must log nothing.
  expect(warn.mock.calls.map(String)).toEqual([
    expect.stringContaining('event 0 has the type push'),
    expect.stringContaining('/veskEvents'),
  ]);
  warn.mockRestore();
});

test.each([
  [{ origin: 'http://elsewhere.example' }, 403],
  [{ host: 'elsewhere.example' }, 403],
  [{ origin: 'http://localhost:8081' }, 200],
])('a call with %j gets %i', async (headers, status) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  // Node's own request is used because it sends the given `host` header as it stands. The accepted
  // origin shows that another port on localhost is fine.
  const answered = await new Promise((resolve) =>
    httpRequest(`${server.origin}/players`, { headers }, (response) => {
      // The body has to be drained even though nobody reads it, or the connection would stay
      // occupied.
      response.resume();
      resolve(response.statusCode);
    }).end(),
  );
  expect(answered).toBe(status);
  warn.mockRestore();
});

// 'latin1' writes each character as one byte; in UTF-8 those above 0x7f would become two and
// change the frame.
test.each<[string, (socket: Socket) => void]>([
  ['sends unreadable headers', (socket) => socket.write(Buffer.from('\x82\x85\0\0\0\0a b:c', 'latin1'))],
  ['breaks the protocol', (socket) => socket.write(Buffer.from([0xf1, 0x80]))],
])('a socket that %s is dropped, and the server stays up', async (_, misbehave) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  // The handshake is written by hand because a proper web socket client would not send broken
  // data. The key must be the base64 form of 16 bytes.
  const headers = {
    connection: 'upgrade',
    upgrade: 'websocket',
    'sec-websocket-version': '13',
    'sec-websocket-key': Buffer.alloc(16).toString('base64'),
    'sec-websocket-protocol': 'grpc-websockets',
  };
  await new Promise<void>((resolve) => {
    httpRequest(`${server.origin}/x`, { headers })
      .on('upgrade', (_response, socket: Socket) => {
        // Listening for `close` comes before misbehaving, so that it cannot be missed. `resume`
        // lets incoming data flow away, without which the end of the connection might go
        // unnoticed. If the server kept the socket, the test would time out.
        socket.on('close', () => resolve()).resume();
        misbehave(socket);
      })
      .end();
  });
  // An error that nobody caught would have brought the process down, so a plain request afterwards
  // must still be answered.
  expect((await fetch(`${server.origin}/players`)).status).toBe(200);
  warn.mockRestore();
});

test('the developer-service door speaks TLS and lets a profile play', async () => {
  const withDoor = await startServer({ port: 0, secureDoor: true });
  // The secure door listens on the port right after the plain one.
  const secureHost = `localhost:${Number(new URL(withDoor.origin).port) + 1}`;
  // Only the first chunk of the answer is taken, so the message has to fit into it. The
  // certificate is passed as `ca` because no public authority vouches for it.
  const answer = await new Promise<Buffer>((resolve, reject) => {
    const call = httpsRequest(
      `https://${secureHost}/native.identity.IdentityService/getPersonaInfo`,
      {
        method: 'POST',
        ca: readFileSync('.cache/standin/cert.pem'),
        headers: { 'content-type': 'application/grpc-web+proto', 'x-tovak-devservice-profile': 'marlow' },
      },
      (response) => response.once('data', resolve),
    );
    // The request has no fields, but gRPC-Web still wants a frame around the empty message.
    call.on('error', reject).end(frame(0, new Uint8Array()));
  });
  const [message] = new FrameReader().push(answer);
  // If no frame came, empty bytes are decoded instead, and the check of the name fails rather than
  // the decoding.
  const { personaInfo } = GetPersonaInfoResponse.decode(message?.data ?? new Uint8Array());
  expect(personaInfo?.displayName).toBe('Marlow77');

  // The same door also takes web sockets. This one is left open on purpose of the last step:
  // `close` must finish while a client is still connected.
  const chat = new NodeWebSocket(`wss://${secureHost}/api/default/marlow`, {
    ca: readFileSync('.cache/standin/cert.pem'),
  });
  await new Promise((resolve, reject) => chat.on('open', resolve).on('error', reject));
  await withDoor.close();
});

test('a phone is told what its player wants to hear of', async () => {
  const socket = new WebSocket(`${server.origin.replace('http', 'ws')}/push`);
  // The first message on the socket is the token, which tells the server whose phone this is.
  socket.onopen = () => socket.send(tokenFor('yuzu'));
  const messages: unknown[] = [];
  const connecting = jest.spyOn(server.world.social, 'onChange');
  socket.onmessage = ({ data }) => messages.push(JSON.parse(String(data)));
  // The server listens to the world only after it has read the token, and a request sent before
  // that would not reach the phone.
  await until(() => connecting.mock.calls.length > 0);

  server.world.social.sendRequest('juno', 'yuzu');
  await until(() => messages.length > 0);
  expect(messages).toEqual([
    {
      templateId: 'friend_request',
      alert: 'JunoMarsh wants to be your friend',
      'extra.senderPlayerId': 'juno',
    },
  ]);

  const settings = createServiceApi(
    new GrpcApiBase(),
    () => clientOf('yuzu'),
    PushNotificationPreferencesServiceDefinition,
  );
  const key = { playerId: 'yuzu' };
  const saved = await settings.fetchPushNotification(key);
  // The saved settings are sent back whole with just one preference cleared, so the other kinds of
  // message stay switched on.
  await settings.updatePushNotification({ key, message: { ...saved, friendInvitePreference: undefined } });
  const { social, presence, channels, gameInvites } = server.world;
  // This request must stay silent. That shows in `messages[1]`, which has to be about tavi and not
  // about sable.
  social.sendRequest('sable', 'yuzu');
  social.befriend('yuzu', 'tavi');
  // Tavi becomes a friend and a favourite before starting to play, so that yuzu is told of the
  // game.
  social.setFavourite('yuzu', 'tavi', true);
  presence.play('tavi', { device: 'PC', productId: 'gla6' });
  await until(() => messages.length > 1);
  expect(messages[1]).toMatchObject({ alert: 'tavi.exe is playing Glacen 26' });
  gameInvites.send('tavi', 'yuzu', 'lobby');
  await until(() => messages.length > 2);
  expect(messages[2]).toMatchObject({
    templateId: 'game_invite',
    alert: 'tavi.exe invites you to Glacen 26',
  });
  const { id: channelId } = channels.open('yuzu', ['tavi']);
  // Yuzu's own message must not reach her own phone, so the next one to arrive has to be tavi's
  // reply.
  channels.publish('yuzu', channelId, wordsFor('Have fun'));
  // A quick message is sent as a key, and the alert must show its wording instead: 'lets_play'
  // becomes "Let's play!".
  channels.publish('tavi', channelId, wordsFor({ quick: 'lets_play' }));
  await until(() => messages.length > 3);
  expect(messages[3]).toMatchObject({ templateId: 'chat_message', alert: "tavi.exe: Let's play!" });
  socket.close();
});

test('the page is served at every place inside the app, and nothing beside its folder', async () => {
  const folder = join(__dirname, '../../public');
  // The page needs its own server, since the shared one is started without a folder.
  const withPage = await startServer({ port: 0, page: { folder } });
  const get = async (path: string) => {
    const response = await fetch(withPage.origin + path);
    return [response.status, response.headers.get('content-type')];
  };
  expect(await get('/friends/juno?from=push')).toEqual([200, 'text/html; charset=utf-8']);
  // Decoded, this path is ../package.json. The slash is escaped as well, so `fetch` sees a single
  // segment and sends it unchanged instead of resolving the dots itself.
  expect(await get('/%2e%2e%2fpackage.json')).toEqual([404, null]);
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  // A lone percent sign is not a valid escape, so decoding it fails; the server has to answer with
  // 400 and keep running.
  expect(await get('/%')).toEqual([400, 'application/json']);
  expect(await get('//')).toEqual([400, 'application/json']);
  warn.mockRestore();
  await withPage.close();
});
