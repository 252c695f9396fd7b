/*
 * Pins down the wire format of the generated protobuf messages, byte by byte. The first table is
 * checked in both directions, so it fixes which fields are written and in which order. The second
 * is only read, since it holds input that the encoder would not produce in that form. The last
 * tests cover map keys and incomplete records.
 */
import type { MessageType } from '#/net/GrpcWebWrapper';
import { BoolValue, EntityId, PageInfo, Timestamp } from '#/proto/common/v1/common';
import { Party } from '#/proto/native/game/game';
import {
  BatchSendFriendInvitesResponse,
  Friend,
  FriendInvite,
  ListFriendsRequest,
} from '#/proto/pelk/friends/v1/friends';
import { BatchGetPersonasResponse } from '#/proto/pelk/playercard/v1/playercard';
import { GameInvite, SendGameInviteRequest, Value } from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import {
  GetGroupMembershipDetailsRequest,
  type GroupActivity,
  RoleConfig,
} from '#/proto/pelk/social/groups/v1/groups';
import { InputTypesUpdate } from '#/proto/pelk/social/presence/v1/presence';
import {
  Communication as ChatCommunication,
  CommunicationType,
  Player as ChatPlayer,
} from '#/proto/rtm/chat/chat';
import {
  ChatChannelsRequestV2,
  ChatPropertyValue,
  Communication as RtmCommunication,
  ContentType,
  LoginRequestV3,
  type MessageType as MessageKind,
  Player as RtmPlayer,
  TextMessageV1,
} from '#/proto/rtm/v1/rtm';

/**
 * The blanks only group the fields for the reader. They must go first, because Buffer stops at the
 * first character that is not hex and would cut the data short without an error.
 */
const bytes = (hex: string) => Uint8Array.from(Buffer.from(hex.replaceAll(' ', ''), 'hex'));
const hex = (data: Uint8Array) => Buffer.from(data).toString('hex');

/**
 * One row of the table. Its functions already hold their message type, so records of different
 * types fit into one list.
 */
interface Vector {
  behaviour: string;
  encode(): Uint8Array;
  decode(data: Uint8Array): unknown;
  complete: unknown;
  bytes: string;
}

/** A record, given in part, and the bytes that the services publish for it. */
function vector<T>(
  behaviour: string,
  type: MessageType<T>,
  partial: Parameters<MessageType<T>['fromPartial']>[0],
  expected: string,
): Vector {
  // Completion fills in the defaults, and decoding is compared with this full record, not with the
  // part given. So { totalSize: 0 } becomes a whole PageInfo, although its bytes are empty.
  const complete = type.fromPartial(partial);
  return {
    behaviour,
    // Encoding yields a writer; finish turns it into bytes.
    encode: () => type.encode(complete).finish(),
    decode: (data) => type.decode(data),
    complete,
    bytes: expected,
  };
}

/**
 * On the wire this is 0a05 0a03 313233: an id of three bytes, wrapped in a playerId of five. As
 * the entityId of a request it gets a further 0a07 around it.
 */
const player = { playerId: { id: '123' } };

// To read a row, take the first byte as field number times 8 plus wire type: 18 is 24, so field 3
// as a plain number, and 12 is field 2 with a length after it. Larger numbers are split into
// groups of seven bits, lowest first: 300 is ac02, 44 plus 2 times 128. Field numbers from 16 on
// need two bytes, as a201 for field 20 in the heartbeat. Where a name speaks of order, the fields
// are deliberately not sorted by number, and sorting them would break the row.
test.each<Vector>([
  vector('defaults are not written', PageInfo, { totalSize: 0 }, ''),
  vector('an empty nested record is written', EntityId, { playerId: { id: '' } }, '0a00'),
  vector(
    'a request keeps its nested page of zeros',
    ListFriendsRequest,
    { entityId: player, pageInfo: { pageSize: 0 }, view: 3 },
    '0a07 0a05 0a03 313233 1200 1803',
  ),
  vector('an optional enumeration is written at 0', Party, { joinabilityControl: 0 }, '6800'),
  vector('a wrapper of false is written without content', Friend, { isFavorite: { value: false } }, '1a00'),
  vector('a negative integer takes ten bytes', PageInfo, { offset: -1 }, '18 ffffffffffffffffff01'),
  vector('an optional text is written when empty', Value, { stringValue: '' }, '0a00'),
  vector('an integer after a gap in the numbers', Value, { integerValue: 5 }, '1805'),
  vector('numbers are packed', InputTypesUpdate, { operation: 1, values: [1, 5] }, '0801 12020105'),
  vector(
    'an unlisted enumeration number is kept',
    RoleConfig,
    { allowActivities: [25 as GroupActivity] },
    '3a0119',
  ),
  vector('a map entry', FriendInvite, { inviteTags: { mf_count: '3' } }, '320d 0a086d665f636f756e74 120133'),
  vector(
    'group members: field 7 stands before field 6',
    GetGroupMembershipDetailsRequest,
    { memberIds: [1, 300], groupView: 2 },
    '3a0301ac02 3002',
  ),
  vector(
    'personas: field 4 stands before field 3',
    BatchGetPersonasResponse,
    { errorDetail: {}, playerId: {} },
    '2200 1a00',
  ),
  vector(
    'sent invites: fields 8, 9, then 3, 7, then 4',
    SendGameInviteRequest,
    {
      senderProductId: { id: 'p' },
      senderDevicePlatformId: { id: 'd' },
      senderPlayerNetworkId: { id: 'n' },
      targetDevicePlatformId: [{ id: 'e' }],
      targetPlayerNetworkId: [{ id: 't' }],
    },
    '42030a0174 4a030a0165 1a030a016e 3a030a0164 22030a0170',
  ),
  vector(
    'received invites: field 11 stands before 4, 12 and 13 before 5',
    GameInvite,
    {
      gameInviteId: 'i',
      senderProductId: { id: 'p' },
      senderDevicePlatformId: { id: 'd' },
      targetPlayerNetworkId: [{ id: 't' }],
      createdTimestamp: { seconds: 1 },
    },
    '0a0169 5a030a0164 22030a0170 62030a0174 2a020801',
  ),
  vector(
    'chat: an enumeration at its first member, 1, is not written',
    TextMessageV1,
    { messageType: 1 },
    '',
  ),
  vector('chat: an enumeration at 0 is written', TextMessageV1, { messageType: 0 as MessageKind }, '5800'),
  vector('chat: login as the app sends it', LoginRequestV3, { userType: 2, platform: 3 }, '2002 3003'),
  vector(
    'chat: the channel list request',
    ChatChannelsRequestV2,
    {
      includeLastMessageInfo: true,
      includeUnreadMessageInfo: true,
      unreadMessageTypes: [1],
      inviteChannelScope: 2,
      channelTypes: [2, 1],
    },
    '0801 1001 1a0101 2802 32020201',
  ),
  vector('chat: a property value has real presence', ChatPropertyValue, { integerValue: 0 }, '1000'),
  vector('chat: a content type has real presence', ContentType, { type: 1 }, '0801'),
  vector(
    'chat: the heartbeat',
    RtmCommunication,
    { v1: { requestId: '7', heartbeat: {} } },
    '0a06 0a0137 a20100',
  ),
  vector(
    'chat: log out in the other envelope',
    ChatCommunication,
    { header: { type: CommunicationType.LOGOUT_REQUEST }, logoutRequest: {} },
    '0a02080d 7200',
  ),
  vector('chat: the two players differ, one', RtmPlayer, { productId: 'p' }, '120170'),
  vector('chat: the two players differ, other', ChatPlayer, { productId: 'p' }, '220170'),
])('bytes: $behaviour', (row) => {
  // Compares the exact bytes, so a changed field order fails even where a reader would accept it.
  expect(hex(row.encode())).toBe(row.bytes.replaceAll(' ', ''));
  // Reads the expected bytes rather than the encoder's output, so an error made alike in both
  // directions cannot cancel itself out.
  expect(row.decode(bytes(row.bytes))).toEqual(row.complete);
});

// In the second row the first group holds 1 and the last one 16 times 2^49, together 2^53 + 1,
// which a double cannot hold. In the third, 1007 would set nanos to 7 but comes after the end. In
// the fourth, field 3 is unknown and field 1 comes as a text instead of a number; both are skipped
// and nanos is still read. In the fifth, 1 comes alone and 5 and 2 packed, and they are joined in
// order of arrival.
test.each<[string, MessageType<unknown>, string, unknown]>([
  ['any non-zero number as true', BoolValue, '0802', { value: true }],
  ['2^53 + 1 rounded', Timestamp, '08 8180808080808010', { seconds: 2 ** 53, nanos: 0 }],
  ['a tag 0 as the end', Timestamp, '0805 00 1007', { seconds: 5, nanos: 0 }],
  ['past an unknown field and a wrong wire type', Timestamp, '1a0161 0a0161 1007', { seconds: 0, nanos: 7 }],
  [
    'single and packed numbers together',
    InputTypesUpdate,
    '1001 12020502',
    { operation: 0, values: [1, 5, 2] },
  ],
  [
    'a message map without a value as no pair',
    BatchSendFriendInvitesResponse,
    '0a03 0a0161',
    { inviteStatus: {} },
  ],
  [
    'an absent chat enumeration as 1',
    LoginRequestV3,
    '',
    LoginRequestV3.create({ userType: 1, platform: 1 }),
  ],
])('reads %s', (_, type, data, expected) => {
  // Encoding is left out: the value true, for one, would be written as 01 and not as the 02
  // received.
  expect(type.decode(bytes(data))).toEqual(expected);
});

test('a received "__proto__" key leaves the map as it is', () => {
  // The entry is 14 bytes long: a key of nine letters, "__proto__", and the value "x".
  const { inviteTags } = FriendInvite.decode(bytes('320e 0a095f5f70726f746f5f5f 120178'));
  // Assigning to this key on a plain object reaches its prototype and creates no entry, so both
  // the prototype and the own keys are checked.
  expect(Object.getPrototypeOf(inviteTags)).toBe(Object.prototype);
  expect(Object.keys(inviteTags)).toEqual([]);
});

// The types forbid these nulls and numbers, hence the casts. The pair with null disappears, 5
// becomes '5', and a null record stays undefined instead of turning into an empty one.
test('completion drops null pairs, converts map texts and leaves null records absent', () => {
  const tags = { a: null, b: 5 } as unknown as Record<string, string>;
  expect(FriendInvite.fromPartial({ inviteTags: tags }).inviteTags).toEqual({ b: '5' });
  expect(EntityId.fromPartial({ playerId: null as unknown as undefined }).playerId).toBeUndefined();
});
