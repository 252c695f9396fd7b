import { GrpcStatus } from '#/net/GrpcError';
import { GroupMembershipChangeType, type TextMessage } from '#/proto/rtm/chat/chat';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { Listeners } from './listeners';
import { Refusal } from './refusal';
import type { SocialGraph } from './social';

const NOT_ALLOWED = 'MESSAGES_NOT_ALLOWED';

/** What a player says, as the wire has it. */
export type Words = Pick<
  TextMessage,
  'text' | 'messageType' | 'textMessageId' | 'messageContext' | 'chatPropertyBag'
>;
export interface Message {
  id: string;
  channelId: string;
  from: string;
  /** Milliseconds since the epoch; no two messages of a channel share one. */
  time: number;
  words: Words;
}
export interface Channel {
  id: string;
  /** Players enter and leave a group's channel; the members of any other are always the same. */
  isGroup: boolean;
  members: ReadonlySet<string>;
  /** Oldest first. */
  messages: readonly Message[];
}
export type ChannelEvent =
  | { type: 'opened'; channel: Channel; by: string }
  | { type: 'message'; message: Message }
  | { type: 'typing'; channelId: string; from: string }
  | MembershipEvent;
export interface MembershipEvent {
  type: 'membership';
  channelId: string;
  change: GroupMembershipChangeType;
  playerId: string;
  /** Who brought it about. */
  by: string;
}

interface Room extends Channel {
  members: Set<string>;
  messages: Message[];
  /** Up to when each member has read. */
  readUntil: Map<string, number>;
}

/** What players write to each other. Only members read or write a channel. */
export class Channels {
  private readonly rooms = new Map<string, Room>();
  private readonly listeners = new Listeners<ChannelEvent>();
  private messageCount = 0;

  constructor(private readonly social: SocialGraph) {}

  /** Calls back with all that happens in the player's channels. */
  onEvent(playerId: string, listener: (event: ChannelEvent) => void): () => void {
    return this.listeners.add(playerId, listener);
  }

  channelsOf(playerId: string): Channel[] {
    return [...this.rooms.values()].filter(({ members }) => members.has(playerId));
  }

  channel(playerId: string, channelId: string): Channel {
    return this.room(playerId, channelId);
  }

  /** The same players always meet in the same channel. */
  open(playerId: string, otherIds: readonly string[]): Channel {
    for (const otherId of otherIds) this.social.requireOther(playerId, otherId);
    const ids = [...new Set([playerId, ...otherIds])].sort();
    if (ids.length < 2) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'A channel needs another player');
    const id = ids.join('-');
    const known = this.rooms.get(id);
    const room = known ?? newRoom(id, ids);
    if (this.isBlocked(playerId, room)) throw new Refusal(GrpcStatus.FAILED_PRECONDITION, NOT_ALLOWED);
    this.rooms.set(id, room);
    // Who asks again has lost it; for the others nothing is new.
    for (const member of known ? [playerId] : ids) {
      this.listeners.tell(member, { type: 'opened', channel: room, by: playerId });
    }
    return room;
  }

  openGroup(groupId: string, ownerId: string): Channel {
    const room = { ...newRoom(groupId, [ownerId]), isGroup: true };
    this.rooms.set(groupId, room);
    return room;
  }

  closeGroup(groupId: string): void {
    this.rooms.delete(groupId);
  }

  /** Who comes or goes hears of it as well. */
  changeMembership(channelId: string, change: GroupMembershipChangeType, playerId: string, by: string): void {
    const room = this.rooms.get(channelId);
    if (!room) return;
    const { members, readUntil } = room;
    const listeners = new Set([...members, playerId]);
    if (change === GroupMembershipChangeType.JOIN) {
      members.add(playerId);
      readUntil.set(playerId, Date.now());
    } else {
      members.delete(playerId);
    }
    const event: ChannelEvent = { type: 'membership', channelId, change, playerId, by };
    for (const member of listeners) this.listeners.tell(member, event);
  }

  /** Strangers have only quick messages for each other, except in a group. */
  mayPublish(playerId: string, channelId: string, { messageType }: Words): boolean {
    const room = this.rooms.get(channelId);
    if (!room?.members.has(playerId) || this.isBlocked(playerId, room)) return false;
    if (room.isGroup || messageType !== MessageType.REGULAR_MESSAGE) return true;
    return [...room.members].every((id) => id === playerId || this.social.areFriends(playerId, id));
  }

  publish(playerId: string, channelId: string, words: Words, time = Date.now()): Message {
    const room = this.room(playerId, channelId);
    if (!this.mayPublish(playerId, channelId, words)) {
      throw new Refusal(GrpcStatus.FAILED_PRECONDITION, NOT_ALLOWED);
    }
    const message: Message = {
      id: `message-${++this.messageCount}`,
      channelId,
      from: playerId,
      time: Math.max(time, (room.messages.at(-1)?.time ?? 0) + 1),
      words,
    };
    room.messages.push(message);
    this.markRead(playerId, channelId, message.time);
    for (const member of room.members) this.listeners.tell(member, { type: 'message', message });
    return message;
  }

  /** The others hear that the player is typing. */
  type(playerId: string, channelId: string): void {
    const room = this.room(playerId, channelId);
    if (this.isBlocked(playerId, room)) throw new Refusal(GrpcStatus.FAILED_PRECONDITION, NOT_ALLOWED);
    for (const member of room.members) {
      if (member !== playerId) this.listeners.tell(member, { type: 'typing', channelId, from: playerId });
    }
  }

  readUntil(playerId: string, channelId: string): number | undefined {
    return this.room(playerId, channelId).readUntil.get(playerId);
  }

  /** A mark that comes late never makes read messages unread. */
  markRead(playerId: string, channelId: string, time: number): void {
    const { readUntil } = this.room(playerId, channelId);
    readUntil.set(playerId, Math.max(time, readUntil.get(playerId) ?? 0));
  }

  countUnread(playerId: string, channelId: string): number {
    const { messages, readUntil } = this.room(playerId, channelId);
    const until = readUntil.get(playerId) ?? 0;
    return messages.filter(({ from, time }) => from !== playerId && time > until).length;
  }

  private room(playerId: string, channelId: string): Room {
    const room = this.rooms.get(channelId);
    if (!room?.members.has(playerId)) {
      throw new Refusal(GrpcStatus.PERMISSION_DENIED, `${playerId} is not in channel ${channelId}`);
    }
    return room;
  }

  /** In a group, players who block each other both go on writing. */
  private isBlocked(playerId: string, { members, isGroup }: Channel): boolean {
    return !isGroup && [...members].some((member) => this.social.isBlockBetween(playerId, member));
  }
}

const newRoom = (id: string, members: readonly string[]): Room => ({
  id,
  isGroup: false,
  members: new Set(members),
  messages: [],
  readUntil: new Map(),
});
