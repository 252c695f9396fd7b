import type { WebSocket } from 'ws';
import { GrpcStatus } from '#/net/GrpcError';
import type { LoginRequestV3, SessionV1 } from '#/proto/rtm/v1/rtm';
import { callerByToken } from '../callers';
import { Refusal } from '../world/refusal';
import type { World } from '../world/world';
import { ChatConnection, type ChatRequest } from './ChatConnection';
import { rtmFrame } from './frames';

interface Session extends SessionV1 {
  playerId: string;
  /** Absent while the player's device is away. */
  connection?: ChatConnection | undefined;
}

/** The player has too many sessions; one of them would have to go. */
export class TooManySessions extends Refusal {
  constructor(readonly connectedSessions: SessionV1[]) {
    super(GrpcStatus.RESOURCE_EXHAUSTED, 'SESSION_LIMIT_REACHED');
  }
}

/** Players' sessions in the chat, and the means to trouble them. */
export class ChatDesk {
  /** How many sessions of one player may be connected at once. */
  sessionLimit = Infinity;
  /** Says why a request is refused. A connection is refused before its player is known. */
  refusal: (request: ChatRequest | 'connect', playerId?: string) => string | undefined = () => undefined;

  private readonly sessions = new Map<string, Session>();
  private readonly held = new Map<string, (() => void)[]>();
  private readonly identify;
  private sessionCount = 0;

  constructor(readonly world: World) {
    this.identify = callerByToken(world);
  }

  connect(socket: WebSocket): void {
    if (this.refusal('connect') === undefined) new ChatConnection(socket, this);
    else socket.terminate();
  }

  /** All that the server has to tell the player waits until the returned function is called. */
  hold(playerId: string): () => void {
    const waiting: (() => void)[] = [];
    this.held.set(playerId, waiting);
    return () => {
      this.held.delete(playerId);
      for (const send of waiting) send();
    };
  }

  /** Ends the player's connections: in order with a close code, or as if a cable broke. */
  drop(playerId: string, closeCode?: number): void {
    for (const { connection } of this.connectedSessions(playerId)) connection?.close(closeCode);
  }

  /** Asks the player's devices to connect again, with another session key. */
  askToReconnect(playerId: string): void {
    for (const { connection, ...session } of this.connectedSessions(playerId)) {
      const { sessionKey } = this.addSession(session);
      connection?.send(rtmFrame({ reconnectRequest: { sessionKey } }));
    }
  }

  /** The token names the player; a session key resumes only what is the player's own. */
  logIn(connection: ChatConnection, request: LoginRequestV3): { playerId: string; sessionKey: string } {
    const { token, sessionKey, forceDisconnectSessionKey, platform, clientVersion } = request;
    const playerId = this.identify(new Headers({ authorization: `Bearer ${token}` }));
    const resumed = this.sessions.get(sessionKey);
    if (sessionKey !== '' && resumed?.playerId !== playerId) {
      throw new Refusal(GrpcStatus.NOT_FOUND, 'SESSION_NOT_FOUND');
    }
    const others = this.connectedSessions(playerId).filter((session) => session !== resumed);
    const forcedOff = others.find((session) => session.sessionKey === forceDisconnectSessionKey);
    if (others.length - (forcedOff ? 1 : 0) >= this.sessionLimit) throw new TooManySessions(others);
    if (forcedOff) {
      this.sessions.delete(forcedOff.sessionKey);
      forcedOff.connection?.close(1000);
    }
    const session = resumed ?? this.addSession({ playerId, platform, clientVersion });
    if (session.connection !== connection) session.connection?.close(1000);
    session.connection = connection;
    return session;
  }

  /** The session can be resumed. */
  leave(connection: ChatConnection): void {
    for (const session of this.sessions.values()) {
      if (session.connection === connection) session.connection = undefined;
    }
  }

  /** Sends now, or when the player is no longer held. */
  deliver(playerId: string | undefined, send: () => void): void {
    const waiting = this.held.get(playerId ?? '');
    if (waiting) waiting.push(send);
    else send();
  }

  private addSession(session: Pick<Session, 'playerId' | 'platform' | 'clientVersion'>): Session {
    const sessionKey = `${session.playerId}-chat-${++this.sessionCount}`;
    const added = { ...session, sessionKey, timestamp: new Date().toISOString() };
    this.sessions.set(sessionKey, added);
    return added;
  }

  private connectedSessions(playerId: string): Session[] {
    return [...this.sessions.values()].filter(
      (session) => session.connection && session.playerId === playerId,
    );
  }
}
