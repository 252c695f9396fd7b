/*
 * Builds the boards of the world around one social graph and fills them with the cast and its
 * past. The constructor replays that past through the same operations that are used later, with
 * times counted back from `start`, so the checks and listeners of those operations apply here too.
 * That makes the order of the steps matter: players come before friendships, and friendships
 * before favourites.
 */
import { GrpcStatus } from '#/net/GrpcError';
import {
  cast,
  favourites,
  friendships,
  gameInvites,
  requests,
  solved,
  streaks,
  type Persona,
  type Player,
} from './cast';
import { Acquaintances } from './acquaintances';
import { Channels } from './channels';
import { conversations, type Conversation } from './conversations';
import { GameInvites } from './gameInvites';
import { Grievances } from './grievances';
import { Groups } from './groups';
import { Portraits } from './portraits';
import { PresenceBoard } from './presence';
import { PuzzleBoard } from './puzzles';
import { Refusal } from './refusal';
import { SocialGraph } from './social';
import { wordsFor } from './words';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

const RECOMMENDED = { invite_surface: 'friend-recommendations' };

/** Everybody and everything the app can meet, made afresh at each start. */
export class World {
  readonly players = new Map<string, Player>();
  /**
   * The players are looked up when the graph asks, so it can be made while the map is still empty.
   * The fields below take earlier ones as arguments and have to stay in this order.
   */
  readonly social = new SocialGraph((playerId) => this.players.has(playerId));
  readonly presence = new PresenceBoard(this.social);
  readonly channels = new Channels(this.social);
  readonly acquaintances = new Acquaintances(this.social, this.players);
  readonly gameInvites = new GameInvites(this.social, this.presence);
  readonly puzzles = new PuzzleBoard(this.social);
  readonly groups = new Groups(this.social, this.channels);
  readonly portraits = new Portraits();
  readonly grievances = new Grievances(this.social, this.channels);

  constructor(readonly start = Date.now()) {
    const now = start;
    // Has to come first: it registers the listener that shows new friends to the presence board,
    // and a request to an unknown player is refused.
    for (const player of cast) this.addPlayer(player, now);
    for (const [a, b, days] of friendships) this.social.befriend(a, b, now - days * DAY_MS);
    // Refused unless the two are friends already.
    for (const [playerId, friendId] of favourites) this.social.setFavourite(playerId, friendId, true);
    for (const [from, to, hours, isRecommended] of requests) {
      const since = now - hours * HOUR_MS;
      this.social.sendRequest(from, to, { since, ...(isRecommended && { tags: RECOMMENDED }) });
    }
    for (const [from, to, kind, minutes] of gameInvites) {
      this.presence.gather(from, kind, 3, 4);
      this.gameInvites.send(from, to, kind, now - minutes * MINUTE_MS);
    }
    for (const conversation of conversations) this.recall(conversation, now);
    // Set before the puzzles are solved and dated one day back, so that a solution continues the
    // streak: a current 4 becomes 5 and does not start again at 1.
    for (const [playerId, type, streak] of streaks)
      this.puzzles.setStreak(playerId, type, { ...streak, lastUpdate: now - DAY_MS });
    for (const [playerId, type, seconds, hours] of solved)
      this.puzzles.solve(playerId, type, Math.round(seconds * 1000), Math.round(now - hours * HOUR_MS));
  }

  player(playerId: string): Player {
    const player = this.players.get(playerId);
    if (!player) throw new Refusal(GrpcStatus.NOT_FOUND, `PLAYER_NOT_FOUND: ${playerId}`);
    return player;
  }

  addPlayer(player: Player, now = Date.now()): void {
    this.players.set(player.id, player);
    const { id, start } = player;
    // Listens before any friendship is made, so those from the constructor reach the presence
    // board as well.
    this.social.onChange(id, ({ list, added, entry }) => {
      if (list === 'friends' && added) this.presence.showFriend(id, entry.playerId);
    });
    // A number means hours since the player was last online, an object the game they are in;
    // anything else leaves them with a phone, in use or not.
    if (typeof start === 'number') this.presence.setLastSeenOnline(id, now - start * HOUR_MS);
    else if (typeof start === 'object') this.presence.play(id, start);
    else this.presence.carryPhone(id, start === 'onPhone');
  }

  private recall({ between, lines, unread = 0 }: Conversation, now: number): void {
    const { id } = this.channels.open(between[0], [between[1]]);
    lines.forEach(([from, minutesAgo, saying], index) => {
      const { time } = this.channels.publish(from, id, wordsFor(saying), now - minutesAgo * MINUTE_MS);
      // The last `unread` lines stay unmarked: of 5 lines with 2 unread, those at index 0 to 2 are
      // marked as read and those at 3 and 4 are not.
      if (index >= lines.length - unread) return;
      for (const reader of between) this.channels.markRead(reader, id, time);
    });
  }
}

/** All accounts of the player, the publisher's first. */
export function personasOf({ displayName, personas }: Player): Persona[] {
  return [{ network: 'ORVEL', displayName }, ...personas];
}
