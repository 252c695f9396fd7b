/**
 * Our message code's speed as a multiple of protobufjs's, the median of interleaved rounds in one run.
 * Bundled, as the app runs it, since imports that are looked up at each use cost a third of the speed:
 * npx esbuild bench/messages.ts --bundle --platform=node --external:protobufjs | node -
 */
import { Root } from 'protobufjs';
import type { MessageType } from '#/net/GrpcWebWrapper';
import { ListFriendsResponse } from '#/proto/pelk/friends/v1/friends';
import { HistoryResponse } from '#/proto/rtm/chat/chat';

/**
 * Odd, so that the sorted ratios have a true middle: index 20 of 41.
 */
const ROUNDS = 41;
const ROUND_MS = 12;

/**
 * Indexes divisible by 9 get a nickname with a letter outside ASCII, the rest an empty one; one
 * friend in ten is a favourite.
 */
const friends = ListFriendsResponse.fromPartial({
  friends: Array.from({ length: 500 }, (_, i) => ({
    entity: {
      id: { playerId: { id: `10000000${i}` } },
      displayName: `Player ${i}`,
      nickname: i % 9 ? '' : 'Zoë',
    },
    createTime: { seconds: 1_750_000_000 + i, nanos: 5_000_000 },
    isFavorite: { value: i % 10 === 0 },
  })),
});

const chat = HistoryResponse.fromPartial({
  channelId: 'channel-1',
  success: true,
  messages: Array.from({ length: 100 }, (_, i) => ({
    messageId: `message-${i}`,
    channelId: 'channel-1',
    timestamp: '2026-01-05T18:30:00.000Z',
    textMessage: {
      text: `Shall we play another one at ${i}? 🎮`,
      fromPlayer: { playerId: `10000000${i}` },
      textMessageId: { id: 'gg' },
      chatPropertyBag: [{ key: 'clientMessageId', value: { stringValue: `id-${i}` } }],
      messageContext: {
        senderPlayerNetworkId: { id: 'ORVEL' },
        senderDevicePlatformId: { id: 'ANDROID' },
        senderProductId: { id: 'kinn' },
      },
    },
  })),
});

/**
 * The clock is read between calls, so a call begun before the end still counts when it finishes
 * late.
 */
function callsPerRound(work: () => void): number {
  const end = performance.now() + ROUND_MS;
  let calls = 0;
  while (performance.now() < end) {
    work();
    calls++;
  }
  return calls;
}

/**
 * Counts calls in equal time, so above 1 means that ours is faster: 300 calls against 200 give
 * 1.5. The two take turns within each ratio, so a slow spell of the machine tends to touch both.
 */
function ratio(ours: () => void, theirs: () => void): number {
  const ratios = Array.from({ length: ROUNDS }, () => callsPerRound(ours) / callsPerRound(theirs));
  return ratios.sort((a, b) => a - b)[ROUNDS >> 1] ?? 0;
}

function compare<T extends object>(
  name: string,
  ours: MessageType<T>,
  message: T,
  file: string,
  fullName: string,
) {
  const root = new Root();
  // Ignores the importing file: the imports inside a .proto are looked up from proto/ too,
  // relative to the working directory.
  root.resolvePath = (_, path) => `proto/${path}`;
  const theirs = root.loadSync(file).lookupType(fullName);
  const bytes = ours.encode(message).finish();
  // Their encoder gets its own kind of record, made from our bytes, so both sides work on the same
  // content.
  const record = theirs.decode(bytes);
  const encode = ratio(
    () => ours.encode(message).finish(),
    () => theirs.encode(record).finish(),
  );
  const decode = ratio(
    () => ours.decode(bytes),
    () => theirs.decode(bytes),
  );
  console.log(`${name} (${bytes.length} bytes): encode ${encode.toFixed(2)}, decode ${decode.toFixed(2)}`);
}

compare(
  '500 friends',
  ListFriendsResponse,
  friends,
  'pelk/friends/v1/friends.proto',
  'pelk.friends.v1.ListFriendsResponse',
);
compare('100 chat messages', HistoryResponse, chat, 'rtm/chat/chat.proto', 'rtm.chat.HistoryResponse');
