/*
 * Keeps who is friends with whom, who has asked whom and who blocks whom, and tells listeners of
 * changes. A player has four maps, keyed by the other player's id. A friendship is stored on both
 * sides and a request as a pair, `sent` with one player and `received` with the other, while
 * blocks and favourites belong to one side. The operations change the maps through `put` and
 * `remove`, which tell the owner of the map afterwards; favourites change without telling anybody.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { Listeners } from './listeners';
import { Refusal } from './refusal';

/** Another player on one of a player's lists. */
export interface Entry {
  playerId: string;
  /** Milliseconds since the epoch. */
  since: number;
}
export interface FriendRequest extends Entry {
  tags: Readonly<Record<string, string>>;
  /** The network on which the invited player was found. */
  targetNetwork: string;
}
export type RequestOptions = Partial<Pick<FriendRequest, 'tags' | 'targetNetwork' | 'since'>>;

interface Lists {
  friends: Map<string, Entry>;
  blocked: Map<string, Entry>;
  sent: Map<string, FriendRequest>;
  received: Map<string, FriendRequest>;
}
/**
 * A union with one member for each list, so that checking `list` narrows `entry` to the matching
 * type: requests have tags, friends do not.
 */
export type ListChange = {
  [List in keyof Lists]: {
    list: List;
    added: boolean;
    entry: Lists[List] extends Map<string, infer E> ? E : never;
  };
}[keyof Lists];

/** Friendships, requests, favourites and blocks. Both sides of every change are told. */
export class SocialGraph {
  private readonly lists = new Map<string, Lists>();
  private readonly favourites = new Map<string, Set<string>>();
  private readonly listeners = new Listeners<ListChange>();

  /**
   * Asked at the time of each check, so players who are added later count as well.
   */
  constructor(private readonly exists: (playerId: string) => boolean) {}

  /** Calls back with every change to the player's own lists. */
  onChange(playerId: string, listener: (change: ListChange) => void): () => void {
    return this.listeners.add(playerId, listener);
  }

  /** The player's list, in the order in which it grew. */
  list<List extends keyof Lists>(playerId: string, list: List): Lists[List] {
    // This is the live map, not a copy: it follows later changes, and writing to it directly would
    // bypass the listeners.
    return this.listsOf(playerId)[list];
  }

  areFriends(a: string, b: string): boolean {
    // One side is enough, because `befriend` and `unfriend` write both.
    return this.list(a, 'friends').has(b);
  }

  /** Nothing is between them: no friendship, request or block. */
  areStrangers(a: string, b: string): boolean {
    const { friends, sent, received } = this.listsOf(a);
    // Requests are looked up from one side, as the other side holds the matching half. A block
    // stands on one side alone, so both have to be looked at.
    return ![friends, sent, received].some((list) => list.has(b)) && !this.isBlockBetween(a, b);
  }

  mutualFriends(a: string, b: string): Entry[] {
    return [...this.list(a, 'friends').values()].filter((friend) => this.areFriends(b, friend.playerId));
  }

  isBlockBetween(a: string, b: string): boolean {
    return this.list(a, 'blocked').has(b) || this.list(b, 'blocked').has(a);
  }

  requireOther(playerId: string, otherId: string): void {
    if (playerId === otherId) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'This is the player themselves');
    if (!this.exists(otherId)) throw new Refusal(GrpcStatus.NOT_FOUND, `PLAYER_NOT_FOUND: ${otherId}`);
  }

  befriend(a: string, b: string, since = Date.now()): void {
    // Clears requests in both directions, so that no open request is left between friends. Where
    // there is none, nobody is told.
    this.removeRequests(a, b);
    this.put(a, 'friends', { playerId: b, since });
    this.put(b, 'friends', { playerId: a, since });
  }

  unfriend(playerId: string, friendId: string): void {
    this.remove(playerId, 'friends', friendId);
    this.remove(friendId, 'friends', playerId);
    // A favourite must be a friend, so the mark goes on both sides. If it stayed, a renewed
    // friendship would start with the old mark.
    this.favourites.get(playerId)?.delete(friendId);
    this.favourites.get(friendId)?.delete(playerId);
  }

  isFavourite(playerId: string, friendId: string): boolean {
    return this.favourites.get(playerId)?.has(friendId) ?? false;
  }

  setFavourite(playerId: string, friendId: string, isFavourite: boolean): void {
    if (!this.areFriends(playerId, friendId)) {
      throw new Refusal(GrpcStatus.FAILED_PRECONDITION, `NOT_FRIENDS: ${friendId}`);
    }
    const favourites = this.favourites.get(playerId) ?? new Set();
    if (isFavourite) favourites.add(friendId);
    else favourites.delete(friendId);
    this.favourites.set(playerId, favourites);
  }

  /** Two players who invite each other become friends. */
  sendRequest(from: string, to: string, options: RequestOptions = {}): void {
    this.requireOther(from, to);
    if (this.areFriends(from, to)) throw new Refusal(GrpcStatus.ALREADY_EXISTS, `ALREADY_FRIENDS: ${to}`);
    if (this.isBlockBetween(from, to)) {
      throw new Refusal(GrpcStatus.FAILED_PRECONDITION, `INVITATION_NOT_ALLOWED: ${to}`);
    }
    // The other player has asked already, so this request counts as a yes and is never stored
    // itself.
    if (this.list(from, 'received').has(to)) {
      this.befriend(from, to);
      return;
    }
    // Options come last and replace the defaults; `since` lets a request be dated back.
    const request = { since: Date.now(), tags: {}, targetNetwork: 'ORVEL', ...options };
    this.put(from, 'sent', { ...request, playerId: to });
    this.put(to, 'received', { ...request, playerId: from });
  }

  acceptRequest(playerId: string, from: string): void {
    // The asker comes first here. With the order reversed, players could accept requests that they
    // had sent themselves.
    this.requireRequest(from, playerId);
    this.befriend(playerId, from);
  }

  declineRequest(playerId: string, from: string): void {
    this.requireRequest(from, playerId);
    this.removeRequests(playerId, from);
  }

  cancelRequest(playerId: string, to: string): void {
    this.requireRequest(playerId, to);
    this.removeRequests(playerId, to);
  }

  block(playerId: string, targetId: string): void {
    this.requireOther(playerId, targetId);
    // Friendship and requests end before the block is entered, and `unblock` does not bring them
    // back. Both steps do nothing if there is nothing to remove.
    this.unfriend(playerId, targetId);
    this.removeRequests(playerId, targetId);
    this.put(playerId, 'blocked', { playerId: targetId, since: Date.now() });
  }

  unblock(playerId: string, targetId: string): void {
    this.remove(playerId, 'blocked', targetId);
  }

  private requireRequest(from: string, to: string): void {
    // Looking at the asker's side is enough, because both halves of a request are written and
    // removed together.
    if (!this.list(from, 'sent').has(to)) {
      throw new Refusal(GrpcStatus.NOT_FOUND, `INVITATION_NOT_FOUND: from ${from} to ${to}`);
    }
  }

  private removeRequests(a: string, b: string): void {
    for (const [from, to] of [
      [a, b],
      [b, a],
    ] as const) {
      this.remove(from, 'sent', to);
      this.remove(to, 'received', from);
    }
  }

  private put<List extends keyof Lists>(playerId: string, list: List, entry: ListChange['entry']): void {
    // An entry for the same player is replaced and keeps its place in the order, and listeners are
    // still told of an addition.
    (this.list(playerId, list) as Map<string, Entry>).set(entry.playerId, entry);
    this.listeners.tell(playerId, { list, added: true, entry } as ListChange);
  }

  private remove(playerId: string, list: keyof Lists, otherId: string): void {
    const entries = this.list(playerId, list) as Map<string, Entry>;
    const entry = entries.get(otherId);
    // Removing what is not there is no error and tells nobody, which lets callers clean up without
    // checking first.
    if (!entry) return;
    entries.delete(otherId);
    this.listeners.tell(playerId, { list, added: false, entry } as ListChange);
  }

  private listsOf(playerId: string): Lists {
    const lists = this.lists.get(playerId) ?? {
      friends: new Map(),
      blocked: new Map(),
      sent: new Map(),
      received: new Map(),
    };
    // Stored even on a mere look, so that later calls get the same maps and additions to them are
    // not lost.
    this.lists.set(playerId, lists);
    return lists;
  }
}
