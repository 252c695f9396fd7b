import { GrpcStatus } from '#/net/GrpcError';
import { MobileProductId } from '#/device/productIds';
import type {
  ClientInfo,
  PartialPresenceUpdate,
  PresenceUpdate,
} from '#/proto/pelk/social/presence/v1/presence';
import { Operation, Value } from '#/proto/pelk/social/presence/v1/presence';
import { Refusal } from './refusal';
import type { SocialGraph } from './social';

const REACHABLE_PROPERTY = 'tovak_mobileLastSeenReachable';
/** How long the app may take to attach a stream to its new session. */
const LONGEST_START_MS = 30_000;

export interface Session {
  id: string;
  playerId: string;
  client: ClientInfo;
  isOnline: boolean;
  appearOffline: boolean;
  properties: Readonly<Record<string, Value>>;
  activityDescription: string;
  activityDetails: string;
  joinable: boolean;
  /** Milliseconds since the epoch, like every time here. */
  updated: number;
}
/** What a game tells about its player. */
export interface Play {
  device: 'PS5' | 'XBSX' | 'NX2' | 'PC';
  productId: string;
  /** Shown on the player's card. */
  activityDescription?: string;
  /** Shown in lists in place of the game's name. */
  activityDetails?: string;
}
export type PartyKind = 'party' | 'lobby';
export interface PresenceChange {
  session: Session;
  /** False for the state found on subscribing. */
  isNews: boolean;
}

const NETWORKS: Readonly<Record<Play['device'], string>> = {
  PS5: 'PSN',
  XBSX: 'XBOX',
  NX2: 'NINTENDO',
  PC: 'ORVEL',
};

/** What one session watches, and where it hears of it. */
class Watcher {
  friends = false;
  readonly players = new Set<string>();
  readonly streams = new Set<(change: PresenceChange) => void>();
  hasHadStream = false;

  tell(change: PresenceChange): void {
    for (const stream of this.streams) stream(change);
  }
}

/** Sessions of players in games and in the app, and who watches them. */
export class PresenceBoard {
  private readonly sessions = new Map<string, Session>();
  private readonly watchers = new Map<string, Watcher>();
  private readonly lastSeen = new Map<string, number>();
  private readonly gameStarts = new Set<(playerId: string, productId: string) => void>();
  private readonly gameEnds = new Set<(playerId: string) => void>();
  private sessionCount = 0;

  constructor(private readonly social: SocialGraph) {}

  lastSeenOnline(playerId: string): number | undefined {
    return this.sessionsOf(playerId).some(isVisiblyOnline) ? Date.now() : this.lastSeen.get(playerId);
  }

  setLastSeenOnline(playerId: string, time: number): void {
    this.lastSeen.set(playerId, time);
  }

  /** Whether others see the player online or reachable. */
  isAround(playerId: string): boolean {
    return this.sessionsOf(playerId).some(isVisible);
  }

  /** Whether somebody uses the app as this player now. */
  usesApp(playerId: string): boolean {
    return this.sessionsOf(playerId).some((session) => session.isOnline && this.watchers.has(session.id));
  }

  /** The player starts a game on a console or PC, or goes on to another one. */
  play(playerId: string, { device, productId, activityDescription = '', activityDetails = '' }: Play): void {
    const id = `${playerId}-game`;
    const running = this.sessions.get(id);
    const isSameGame =
      running?.client.devicePlatformId?.id === device && running.client.productId?.id === productId;
    if (running && running.client.devicePlatformId?.id !== device) this.leave(playerId);
    else if (running && !isSameGame) for (const listener of this.gameEnds) listener(playerId);
    this.change({
      ...newSession(id, playerId, clientInfo(NETWORKS[device], device, productId)),
      isOnline: true,
      activityDescription,
      activityDetails,
      properties: isSameGame ? running.properties : {},
    });
    if (!running) for (const listener of this.gameStarts) listener(playerId, productId);
  }

  /** Calls back when somebody who played nothing starts a game. */
  onGameStart(listener: (playerId: string, productId: string) => void): () => void {
    this.gameStarts.add(listener);
    return () => this.gameStarts.delete(listener);
  }

  /** Calls back when somebody leaves a game, also for another one. */
  onGameEnd(listener: (playerId: string) => void): () => void {
    this.gameEnds.add(listener);
    return () => this.gameEnds.delete(listener);
  }

  gameOf(playerId: string): Session | undefined {
    return this.sessions.get(`${playerId}-game`);
  }

  /** So many players gather around the player in their game. */
  gather(playerId: string, kind: PartyKind, size: number, maxSize: number): void {
    const session = this.gameOf(playerId);
    if (!session) return;
    const name = kind === 'party' ? 'PartySize' : 'LobbySize';
    const properties = {
      ...session.properties,
      [`tovak_current${name}`]: Value.fromPartial({ integerValue: size }),
      [`tovak_max${name}`]: Value.fromPartial({ integerValue: maxSize }),
    };
    this.change({ ...session, properties });
  }

  /** The player switches the console or PC off. */
  leave(playerId: string): void {
    if (!this.gameOf(playerId)) return;
    this.end(`${playerId}-game`);
    for (const listener of this.gameEnds) listener(playerId);
  }

  /** A phone of somebody who doesn't sit here: the app is in use, or put away but reachable by push. */
  carryPhone(playerId: string, isInUse: boolean): void {
    const reachable = Value.fromPartial({ integerValue: Math.floor(Date.now() / 1000) });
    this.change({
      ...newSession(`${playerId}-phone`, playerId, clientInfo('ORVEL', 'ANDROID', MobileProductId)),
      isOnline: isInUse,
      properties: { [REACHABLE_PROPERTY]: reachable },
    });
  }

  /**
   * A session of the app; it is online while a stream is attached. It ends those that nobody uses: each reload of a
   * page leaves one behind. A second window in the background, which can't be told from that, makes itself another; one
   * that is just starting keeps its own.
   */
  createAppSession(playerId: string, client: ClientInfo): Session {
    for (const { id, updated } of this.sessionsOf(playerId)) {
      const watcher = this.watchers.get(id);
      const isStarting = !watcher?.hasHadStream && updated > Date.now() - LONGEST_START_MS;
      if (watcher?.streams.size === 0 && !isStarting) this.deleteAppSession(playerId, id);
    }
    const session = newSession(`${playerId}-app-${++this.sessionCount}`, playerId, client);
    this.sessions.set(session.id, session);
    this.watchers.set(session.id, new Watcher());
    return session;
  }

  deleteAppSession(playerId: string, sessionId: string): void {
    this.appSession(playerId, sessionId);
    this.end(sessionId);
    this.watchers.delete(sessionId);
  }

  replacePresence(playerId: string, sessionId: string, presence: PresenceUpdate): void {
    const { session } = this.appSession(playerId, sessionId);
    const { appearOffline, properties, joinable } = presence;
    this.change({ ...session, appearOffline, properties, joinable });
  }

  updatePresence(playerId: string, sessionId: string, update: PartialPresenceUpdate): void {
    const { session } = this.appSession(playerId, sessionId);
    const properties = { ...session.properties };
    for (const [key, { operation, value }] of Object.entries(update.properties)) {
      if (operation === Operation.OPERATION_REMOVE) delete properties[key];
      else if (value) properties[key] = value;
    }
    this.change({
      ...session,
      properties,
      appearOffline: update.appearOffline?.value ?? session.appearOffline,
      joinable: update.joinable?.value ?? session.joinable,
    });
  }

  /** Delivers all that the session watches, first as it is now, until the returned function is called. */
  attach(playerId: string, sessionId: string, stream: (change: PresenceChange) => void): () => void {
    const { session, watcher } = this.appSession(playerId, sessionId);
    watcher.streams.add(stream);
    watcher.hasHadStream = true;
    if (!session.isOnline) this.change({ ...session, isOnline: true });
    for (const watched of this.sessions.values()) {
      if (this.isWatching(watcher, playerId, watched.playerId) && isVisible(watched)) {
        stream({ session: watched, isNews: false });
      }
    }
    return () => {
      watcher.streams.delete(stream);
      const current = this.sessions.get(sessionId);
      if (!current || watcher.streams.size > 0) return;
      this.change({ ...current, isOnline: false });
    };
  }

  watchFriends(playerId: string, sessionId: string): void {
    const { watcher } = this.appSession(playerId, sessionId);
    watcher.friends = true;
    for (const friendId of this.social.list(playerId, 'friends').keys())
      this.showCurrent(watcher, playerId, friendId);
  }

  watchPlayers(playerId: string, sessionId: string, targetIds: readonly string[]): void {
    const { watcher } = this.appSession(playerId, sessionId);
    for (const targetId of targetIds) {
      watcher.players.add(targetId);
      this.showCurrent(watcher, playerId, targetId);
    }
  }

  unwatchPlayers(playerId: string, sessionId: string, targetIds: readonly string[]): void {
    const { watcher } = this.appSession(playerId, sessionId);
    for (const targetId of targetIds) watcher.players.delete(targetId);
  }

  /** New friends see each other at once. */
  showFriend(playerId: string, friendId: string): void {
    for (const session of this.sessionsOf(playerId)) {
      const watcher = this.watchers.get(session.id);
      if (watcher?.friends) this.showCurrent(watcher, playerId, friendId);
    }
  }

  private appSession(playerId: string, sessionId: string): { session: Session; watcher: Watcher } {
    const session = this.sessions.get(sessionId);
    const watcher = this.watchers.get(sessionId);
    if (!session || !watcher) throw new Refusal(GrpcStatus.NOT_FOUND, `No presence session ${sessionId}`);
    if (session.playerId !== playerId) {
      throw new Refusal(GrpcStatus.PERMISSION_DENIED, `${sessionId} is not a session of ${playerId}`);
    }
    return { session, watcher };
  }

  private sessionsOf(playerId: string): Session[] {
    return [...this.sessions.values()].filter((session) => session.playerId === playerId);
  }

  private showCurrent(watcher: Watcher, playerId: string, targetId: string): void {
    if (this.social.isBlockBetween(playerId, targetId)) return;
    for (const session of this.sessionsOf(targetId)) {
      if (isVisible(session)) watcher.tell({ session, isNews: false });
    }
  }

  private isWatching(watcher: Watcher, playerId: string, targetId: string): boolean {
    const isSubscribed =
      watcher.players.has(targetId) || (watcher.friends && this.social.areFriends(playerId, targetId));
    return isSubscribed && !this.social.isBlockBetween(playerId, targetId);
  }

  private end(sessionId: string): void {
    const session = this.sessions.get(sessionId);
    if (!session) return;
    this.change({ ...session, isOnline: false, properties: {} });
    this.sessions.delete(sessionId);
  }

  private change(session: Session): void {
    const current = { ...session, updated: Date.now() };
    const previous = this.sessions.get(session.id);
    if (previous && isVisiblyOnline(previous)) this.setLastSeenOnline(session.playerId, current.updated);
    this.sessions.set(session.id, current);
    for (const [watcherId, watcher] of this.watchers) {
      if (watcher.streams.size === 0) continue;
      const watcherPlayerId = this.sessions.get(watcherId)?.playerId;
      if (watcherPlayerId !== undefined && this.isWatching(watcher, watcherPlayerId, session.playerId)) {
        watcher.tell({ session: current, isNews: true });
      }
    }
  }
}

export function isVisiblyOnline(session: Session): boolean {
  return session.isOnline && !session.appearOffline;
}

function isVisible(session: Session): boolean {
  return isVisiblyOnline(session) || (!session.appearOffline && REACHABLE_PROPERTY in session.properties);
}

function newSession(id: string, playerId: string, client: ClientInfo): Session {
  return {
    id,
    playerId,
    client,
    isOnline: false,
    appearOffline: false,
    properties: {},
    activityDescription: '',
    activityDetails: '',
    joinable: false,
    updated: Date.now(),
  };
}

function clientInfo(network: string, device: string, productId: string): ClientInfo {
  return {
    playerNetworkId: { id: network },
    productId: { id: productId },
    devicePlatformId: { id: device },
    locale: 'en-us',
    timeZoneOffset: undefined,
  };
}
