/*
 * Turns channels, messages and invitations of the world into the plain objects that the frame
 * builders accept. Records for a chat socket share one shape, `ChannelMessage`, and differ in
 * which body they fill in; the two invitations are notifications whose payload is a JSON string
 * inside the protobuf message. Nothing here changes the world: display names and read marks are
 * looked up at the moment a record is made.
 */
import { ChannelMessageType, ChannelType } from '#/proto/rtm/v1/rtm';
import type { Channel, ChannelEvent, MembershipEvent, Message } from '../world/channels';
import type { Invitation } from '../world/groups';
import type { World } from '../world/world';
import type { ChatContent, RtmContent } from './frames';

type ChannelMessage = NonNullable<ChatContent['channelMessage']>;

/**
 * Takes milliseconds since 1970 and gives UTC text, so 0 becomes `1970-01-01T00:00:00.000Z`. A
 * value that is no valid date throws.
 */
const time = (ms: number) => new Date(ms).toISOString();

const playerOf = ({ from, words }: Message) => ({
  playerId: from,
  productId: words.messageContext?.senderProductId?.id ?? '',
});

export function playerInfo(world: World, playerId: string) {
  return { player: { playerId }, displayName: world.player(playerId).displayName };
}

/**
 * The stored words are spread first, so the sender's identity and name, set after them, win over
 * fields of the same name in the words.
 */
export function messageRecord(world: World, message: Message): ChannelMessage {
  return {
    messageId: message.id,
    channelId: message.channelId,
    timestamp: time(message.time),
    textMessage: {
      ...message.words,
      fromPlayer: playerOf(message),
      fromDisplayName: world.player(message.from).displayName,
    },
  };
}

export function typingRecord({ channelId, from }: Extract<ChannelEvent, { type: 'typing' }>): ChannelMessage {
  return {
    channelId,
    type: ChannelMessageType.CHAT_TYPING_EVENT,
    chatTypingEvent: { fromPlayer: { playerId: from } },
  };
}

export function membershipRecord({ channelId, change, playerId, by }: MembershipEvent): ChannelMessage {
  return {
    channelId,
    type: ChannelMessageType.GROUP_MEMBERSHIP_CHANGE,
    membershipChange: { type: change, targetPlayer: { playerId }, initiatingPLayer: { playerId: by } },
  };
}

/** A channel as one of its members sees it. */
export function channelRecord({ channels }: World, playerId: string, { id, isGroup, messages }: Channel) {
  // Undefined while the channel has no messages, which leaves `lastMessageInfo` undefined too.
  const last = messages.at(-1);
  // Belongs to this player and channel together, as does the unread count, so two members get
  // different records of one channel. It is compared with undefined below, not tested for truth,
  // because a mark at time 0 is falsy yet still has to be formatted.
  const readUntil = channels.readUntil(playerId, id);
  return {
    channelId: id,
    type: isGroup ? ChannelType.PELK_GROUP_SERVICE : ChannelType.INVITE_CHANNEL,
    crossGame: !isGroup,
    unreadMessageCount: channels.countUnread(playerId, id),
    lastReadTimestamp: readUntil === undefined ? '' : time(readUntil),
    lastMessageInfo: last && { ...last.words, timestamp: time(last.time), player: playerOf(last) },
  };
}

export function chatInvite(channel: Channel, by: string): NonNullable<RtmContent['notification']> {
  // The members are copied into an array of objects because `JSON.stringify` would write a Set as
  // `{}`.
  const payload = {
    from: { playerId: by },
    members: [...channel.members].map((playerId) => ({ playerId })),
    channel: { id: channel.id, name: '', type: 'INVITE_CHANNEL', crossGame: true },
  };
  return { type: 'CHAT_INVITE', payload: JSON.stringify(payload) };
}

export function groupInvite(
  world: World,
  { groupId, from }: Invitation,
): NonNullable<RtmContent['notification']> {
  // Looked up once and sent both as the display name and as the nickname.
  const fromDisplayName = world.player(from).displayName;
  const payload = {
    fromPersonaId: `${from}-orvel`,
    fromDisplayName,
    fromNickName: fromDisplayName,
    groupId,
    groupDisplayName: 'group',
  };
  return { type: 'GROUP_INVITATION_SENT', payload: JSON.stringify(payload) };
}
