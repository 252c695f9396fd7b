import { GrpcStatus } from '#/net/GrpcError';
import { Listeners } from './listeners';
import type { PartyKind, PresenceBoard } from './presence';
import { Refusal } from './refusal';
import type { SocialGraph } from './social';

const LIFETIME_MS = 60 * 60_000;
/** Expired and revoked invites stay on the list for two hours. */
const KEPT_MS = 120 * 60_000;

export interface GameInvite {
  id: string;
  from: string;
  to: string;
  kind: PartyKind;
  productId: string;
  network: string;
  device: string;
  /** Milliseconds since the epoch, like every time here. */
  created: number;
  expires: number;
  /** Gone from the list. */
  purged: number;
  revoked?: number;
}
export interface InviteChange {
  type: 'added' | 'removed' | 'revoked';
  invite: GameInvite;
}

/** Invitations into a running game. They last an hour, or until the sender leaves the game. */
export class GameInvites {
  private readonly invites = new Map<string, GameInvite>();
  private readonly listeners = new Listeners<InviteChange>();
  private inviteCount = 0;

  constructor(
    private readonly social: SocialGraph,
    private readonly presence: PresenceBoard,
  ) {
    presence.onGameEnd((playerId) => this.revoke(playerId));
  }

  /** Calls back with every change to the invites that the player has received. */
  onChange(playerId: string, listener: (change: InviteChange) => void): () => void {
    return this.listeners.add(playerId, listener);
  }

  received(playerId: string): GameInvite[] {
    const now = Date.now();
    return [...this.invites.values()].filter(({ to, purged }) => to === playerId && now < purged);
  }

  /** A player has one invite at a time for another. */
  send(
    from: string,
    to: string,
    kind: PartyKind,
    created = Date.now(),
    lifetimeMs = LIFETIME_MS,
  ): GameInvite {
    this.social.requireOther(from, to);
    const game = this.presence.gameOf(from);
    if (!game) throw new Refusal(GrpcStatus.FAILED_PRECONDITION, `${from} plays nothing`);
    if (this.social.isBlockBetween(from, to)) {
      throw new Refusal(GrpcStatus.FAILED_PRECONDITION, `GAME_INVITE_NOT_ALLOWED: ${to}`);
    }
    const older = this.received(to).find((invite) => invite.from === from);
    if (older) this.remove(older);
    const { productId, playerNetworkId, devicePlatformId } = game.client;
    const invite: GameInvite = {
      id: `game-invite-${++this.inviteCount}`,
      from,
      to,
      kind,
      productId: productId?.id ?? '',
      network: playerNetworkId?.id ?? '',
      device: devicePlatformId?.id ?? '',
      created,
      expires: created + lifetimeMs,
      purged: created + lifetimeMs + KEPT_MS,
    };
    this.invites.set(invite.id, invite);
    this.listeners.tell(to, { type: 'added', invite });
    return invite;
  }

  reject(playerId: string, inviteId: string): void {
    const invite = this.invites.get(inviteId);
    if (invite?.to !== playerId) {
      throw new Refusal(GrpcStatus.NOT_FOUND, `GAME_INVITE_NOT_FOUND: ${inviteId}`);
    }
    this.remove(invite);
  }

  /** Takes back what the player has sent and is still open. */
  revoke(playerId: string): void {
    const now = Date.now();
    for (const invite of this.invites.values()) {
      if (invite.from !== playerId || invite.revoked !== undefined || invite.expires <= now) continue;
      const revoked = { ...invite, revoked: now, purged: now + KEPT_MS };
      this.invites.set(invite.id, revoked);
      this.listeners.tell(invite.to, { type: 'revoked', invite: revoked });
    }
  }

  private remove(invite: GameInvite): void {
    this.invites.delete(invite.id);
    this.listeners.tell(invite.to, { type: 'removed', invite });
  }
}
