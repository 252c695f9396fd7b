/*
 * Runs followGameInvites against fake bindings and a fake clock, and checks what
 * listedGameInvitesState and the seen state make of it. Two streams stand for the server: one
 * carries notifications, the other answers the query for all invites, and a test triggers data,
 * end or failure on them by hand. Because retries, expiry and fallbacks hang on timers, tests move
 * the clock with pass, and tell does so by zero before it sends anything. The last test calls
 * transformGameInvite directly.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { seenStateMapState, SeenStateSection } from '#/data/seenState/seenStates';
import { userFragmentStoreState } from '#/data/user/userState';
import type { UserRecord } from '#/data/user/UserRecord';
import { presenceSessionInitializedState } from '#/presence/presenceSession';
import { GroupCrossplaySetting } from '#/presence/presenceProperties';
import {
  GameInviteNotificationType as Type,
  type GetReceivedGameInvitesResponse,
  type SubscribeToReceivedGameInviteNotificationsResponse as Item,
} from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import { Tolva } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { blockListFragmentStoreState } from '../blocking/blockList';
import { followGameInvites } from './followGameInvites';
import { isGameInviteExpired, transformGameInvite } from './GameInvite';
import { listedGameInvitesState } from './gameInvites';

const {
  GAME_INVITE_NOTIFICATION_TYPE_ADDED: ADDED,
  GAME_INVITE_NOTIFICATION_TYPE_EXISTING: EXISTING,
  GAME_INVITE_NOTIFICATION_TYPE_REMOVED: REMOVED,
  GAME_INVITE_NOTIFICATION_TYPE_REVOKED: REVOKED,
} = Type;
const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;
const START = Date.UTC(2030, 0);

let tolva: Tolva;
/**
 * Both streams are assigned anew on each attachment, so a test that ends or fails one speaks to
 * its successor once the pause is over.
 */
let stream: BaseStream<Item>;
let received: BaseStream<GetReceivedGameInvitesResponse>;
let stop: () => void;

beforeEach(() => {
  // Comes first, so that everything set up below reads START as the present and leaves its timers
  // to the fake clock.
  jest.useFakeTimers({ now: START });
  tolva = new Tolva();
  const SubscribeToReceivedGameInviteNotifications = () => (stream = new BaseStream());
  const GetReceivedGameInvites = () => (received = new BaseStream());
  const bindings = fakeBindings({
    GameInvite: { SubscribeToReceivedGameInviteNotifications, GetReceivedGameInvites },
  });
  tolva.addExternalSingletonState(tovakBindingsState, bindings);
  tolva.addExternalSingletonState(metricClientState, { addEvent: () => {} } as unknown as MetricClient);
  tolva
    .get(userFragmentStoreState)
    .get()
    .update({ data: { personas: [] } as unknown as UserRecord });
  tolva.set(presenceSessionInitializedState, true);
  const nobody = { data: [], loading: false, skipped: false };
  // A loaded but empty block list; without one the invites would be held back until
  // isBlockListOverdueState is set.
  tolva.get(blockListFragmentStoreState).follow(() => Promise.resolve(nobody));
  const cards = tolva.get(playerInfoFragmentStoreState);
  for (const id of ['marlow', 'otto']) cards.get(`ORVEL|${id}|PSN`).update({ data: {} as PlayerInfo });
  stop = followGameInvites(tolva, 'juno');
});
afterEach(() => {
  // Stopping clears fake timers, so it has to happen before the real ones are back.
  stop();
  jest.useRealTimers();
});

/**
 * 1500 ms becomes 1 second and 500,000,000 nanoseconds.
 */
const timestamp = (ms: number) => ({ seconds: Math.floor(ms / 1000), nanos: (ms % 1000) * 1_000_000 });

interface Sent {
  id?: string;
  from?: string;
  minutesAgo?: number;
  lifetimeMs?: number;
  revokedMs?: number;
}

function anInvite({ id = 'first', from = 'marlow', minutesAgo = 0, lifetimeMs, revokedMs }: Sent) {
  // With minutesAgo 5 and the default lifetime of an hour, the invite expires 55 minutes after
  // START and is purged 175 minutes after it.
  const created = START - minutesAgo * MINUTE_MS;
  const expiry = created + (lifetimeMs ?? 60 * MINUTE_MS);
  return {
    gameInviteId: id,
    senderPlayerId: { id: from },
    senderPlayerNetworkId: { id: 'PSN' },
    senderDevicePlatformId: { id: 'PS5' },
    senderProductId: { id: 'gla6' },
    targetPlayerNetworkId: [],
    targetDevicePlatformId: [],
    createdTimestamp: timestamp(created),
    expiryTimestamp: timestamp(expiry),
    purgeTimestamp: timestamp(expiry + 120 * MINUTE_MS),
    revokeTimestamp: revokedMs === undefined ? undefined : timestamp(revokedMs),
    gameJoinTokenTypes: ['party', 'raid'],
    properties: {},
  };
}

async function tell(gameInviteNotificationType: Type, sent: Sent): Promise<void> {
  // Lets pending promises settle, so that the stream is attached by the time it is triggered.
  await pass(0);
  stream.data.trigger({
    gameInviteNotification: { gameInvite: anInvite(sent), gameInviteNotificationType },
  });
}

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const listed = () => tolva.get(listedGameInvitesState).data?.map(({ gameInviteId }) => gameInviteId);
const unseen = () => tolva.get(seenStateMapState).get(SeenStateSection.GameInvites).getUnseenCount();

test('what is told of an older invite leaves the newer one of the same player alone', async () => {
  await tell(EXISTING, { id: 'old', minutesAgo: 5 });
  await tell(ADDED, { id: 'new' });
  // The store holds 'new' under marlow by now, so the removal of 'old' doesn't match its id, and
  // the EXISTING that follows loses because that invite was created five minutes earlier.
  await tell(REMOVED, { id: 'old', minutesAgo: 5 });
  await tell(EXISTING, { id: 'old', minutesAgo: 5 });
  await tell(ADDED, { id: 'other', from: 'otto', minutesAgo: 1 });
  expect(listed()).toEqual(['new', 'other']);
  await tell(REMOVED, { id: 'new' });
  expect(listed()).toEqual(['other']);
});

test('an invite counts as new until it expires, also when it is told anew', async () => {
  await tell(ADDED, {});
  await pass(59 * MINUTE_MS);
  expect(unseen()).toBe(1);
  // The hour is full: the invite has expired and no longer counts as new, but stays listed until
  // its purge time two hours later.
  await pass(MINUTE_MS);
  expect([unseen(), listed()]).toEqual([0, ['first']]);
  await tell(EXISTING, {});
  expect(unseen()).toBe(0);
  await pass(120 * MINUTE_MS);
  expect(listed()).toEqual([]);
});

test('an invite that was taken back has expired, whatever the clock of this phone says', async () => {
  await tell(ADDED, {});
  // The revoke time lies two minutes ahead of the fake clock, as it would with a phone that runs
  // behind the server.
  await tell(REVOKED, { revokedMs: START + 2 * MINUTE_MS });
  const [invite] = tolva.get(listedGameInvitesState).data ?? [];
  expect(invite && isGameInviteExpired(invite)).toBe(true);
  expect(unseen()).toBe(0);
});

test('an invite for months does not expire at once', async () => {
  // A timer takes at most 2,147,483,647 ms, about 24.8 days, and fires at once beyond that; 90
  // days are 7,776,000,000 ms, so a single setTimeout wouldn't do.
  await tell(ADDED, { lifetimeMs: 90 * DAY_MS });
  await pass(89 * DAY_MS);
  expect(unseen()).toBe(1);
  await pass(DAY_MS);
  expect(unseen()).toBe(0);
});

test('blocked players invite nobody', async () => {
  await tell(ADDED, {});
  tolva.get(blockListFragmentStoreState).learn('marlow', { orvelPlayerId: 'marlow', tovakPlayerId: '' });
  expect([unseen(), listed()]).toEqual([0, []]);
});

test('a block list that never comes holds no invite back for long, but those of who is blocked by then', async () => {
  const blockList = tolva.get(blockListFragmentStoreState);
  blockList.reset();
  await tell(ADDED, {});
  expect([unseen(), listed()]).toEqual([0, undefined]);
  // Long enough for FragmentPatience.Page to run out, after which the invite shows without a block
  // list.
  await pass(8000);
  expect([unseen(), listed()]).toEqual([1, ['first']]);
  const settle = blockList.decide('marlow', { orvelPlayerId: 'marlow', tovakPlayerId: '' });
  expect([unseen(), listed()]).toEqual([0, []]);
  settle(false);
  expect(listed()).toEqual(['first']);
});

test('an invite that was dismissed elsewhere while nothing was told leaves the list', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await tell(ADDED, { id: 'expired', from: 'otto', lifetimeMs: MINUTE_MS });
  await tell(ADDED, {});
  await pass(MINUTE_MS);
  stream.end.trigger();
  await pass(5000);
  // Told again before the answer arrives: the store now holds another object than the one noted on
  // attachment, so the empty answer leaves it alone.
  await tell(EXISTING, {});
  received.end.trigger();
  await pass(0);
  expect(listed()).toEqual(['expired', 'first']);
  // This time nothing is told between attachment and answer, so 'first' is forgotten, while
  // 'expired' is spared because its time was already over.
  stream.end.trigger();
  await pass(5000);
  received.end.trigger();
  await pass(0);
  expect(listed()).toEqual(['expired']);
  jest.restoreAllMocks();
});

test('there are no invites once the server says so, however late', async () => {
  // Still short of ANSWER_MS, so the list is unknown rather than empty.
  await pass(12_000);
  expect(listed()).toBeUndefined();
  received.end.trigger();
  await pass(0);
  expect(listed()).toEqual([]);
});

test('invites that the server knows of are waited for', async () => {
  await pass(0);
  // One entry, even without content, makes the answer non-empty, so no empty list is made.
  received.data.trigger({ gameInvite: undefined });
  received.end.trigger();
  await pass(0);
  expect(listed()).toBeUndefined();
  await tell(EXISTING, {});
  expect(listed()).toEqual(['first']);
});

test('a server that never answers about invites keeps nobody waiting for good', async () => {
  await pass(30_000);
  expect(listed()).toEqual([]);
});

test('a server that stays away shows as a failure until it returns', async () => {
  jest.spyOn(Math, 'random').mockReturnValue(0);
  jest.spyOn(console, 'error').mockImplementation();
  const failure = () => tolva.get(listedGameInvitesState).error?.message;
  await pass(0);
  // The first two failures in a row don't show, each being followed by a pause after which a new
  // stream is there; the third does.
  for (const pauseMs of [3000, 4800]) {
    stream.fail(new Error('down'));
    expect(failure()).toBeUndefined();
    await pass(pauseMs);
  }
  stream.fail(new Error('down'));
  expect(failure()).toBe('down');
  await pass(10_000);
  await tell(EXISTING, {});
  expect([failure(), listed()]).toEqual([undefined, ['first']]);
  jest.restoreAllMocks();
});

/**
 * In the first row the party has a setting of its own next to isCrossplayEnabled 0: the party is
 * Enabled and the lobby stays undefined, so isCrossplayEnabled is passed over even for the lobby.
 * Sent alone, it decides both.
 */
const { Enabled, Disabled } = GroupCrossplaySetting;
test.each([
  [{ partyCrossplaySetting: 0, isCrossplayEnabled: 0 }, Enabled, undefined],
  [{ lobbyCrossplaySetting: 2 }, undefined, Disabled],
  [{ isCrossplayEnabled: 0 }, Disabled, Disabled],
  [{ isCrossplayEnabled: 1 }, Enabled, Enabled],
  [{}, undefined, undefined],
])('the cross-play settings of %j', (values, party, lobby) => {
  const properties = Object.fromEntries(
    Object.entries(values).map(([key, integerValue]) => [key, { integerValue }]),
  );
  const invite = transformGameInvite({ ...anInvite({}), properties });
  expect(invite.properties).toMatchObject({ partyCrossplaySetting: party, lobbyCrossplaySetting: lobby });
  expect(invite.gameJoinTokenTypes).toEqual(['party']);
});
