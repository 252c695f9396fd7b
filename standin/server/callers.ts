import { GrpcStatus } from '#/net/GrpcError';
import type { Caller, Identify } from './grpcWeb';
import { Refusal } from './world/refusal';
import type { World } from './world/world';

const DEFAULT_PROFILE_PLAYER = 'juno';

interface Claims {
  exp: number;
  ondra: { pid: string };
}

/**
 * The bearer token names the caller. It is a JWT without signature: whoever can reach this server may sign in
 * as anybody, so there is nothing that a signature could protect.
 */
export function callerByToken(world: World): Identify {
  return (headers) => {
    const token = /^Bearer (.+)$/i.exec(headers.get('authorization') ?? '')?.[1];
    if (token === undefined)
      throw new Refusal(GrpcStatus.UNAUTHENTICATED, 'The call carries no bearer token');
    const claims = readClaims(token);
    if (claims === undefined)
      throw new Refusal(GrpcStatus.UNAUTHENTICATED, 'The bearer token cannot be read');
    if (claims.exp * 1000 <= Date.now())
      throw new Refusal(GrpcStatus.UNAUTHENTICATED, 'The bearer token has expired');
    return knownPlayer(world, claims.ondra.pid);
  };
}

/** In developer-service mode a header names the profile to play as. */
export function callerByProfile(world: World): Identify {
  return (headers) => {
    const profile = headers.get('x-tovak-devservice-profile') ?? 'default';
    return knownPlayer(world, profile === 'default' || profile === '' ? DEFAULT_PROFILE_PLAYER : profile);
  };
}

/** The account a request is made for, which must be the caller's own. */
export function ownId(caller: Caller, requested: { id: string } | undefined): string {
  if (requested?.id !== caller.playerId) {
    throw new Refusal(
      GrpcStatus.PERMISSION_DENIED,
      `${caller.playerId} may not act for ${requested?.id ?? 'a player without a name'}`,
    );
  }
  return caller.playerId;
}

/** Where the player's address seems to be: Juno plays from California, the others from Bavaria. */
function placeOf(playerId: string) {
  const region = playerId === 'juno' ? 'California' : 'Bavaria';
  const unknown = '';
  return {
    ip: '127.0.0.1',
    cty: unknown,
    reg: region,
    cit: unknown,
    isp: unknown,
    lat: unknown,
    lgt: unknown,
    tz: unknown,
  };
}

export function tokenFor(playerId: string, lifetimeSeconds = 24 * 3600): string {
  const claims = {
    iss: 'standin',
    exp: Math.floor(Date.now() / 1000) + lifetimeSeconds,
    ondra: { cli: 'kinnet', prd: 'kinnet', pid: playerId, ipgeo: placeOf(playerId) },
  };
  return `${encodePart({ alg: 'none', kid: 'standin' })}.${encodePart(claims)}.`;
}

function encodePart(part: object): string {
  return Buffer.from(JSON.stringify(part)).toString('base64url');
}

function readClaims(token: string): Claims | undefined {
  try {
    const claims = JSON.parse(
      Buffer.from(token.split('.')[1] ?? '', 'base64url').toString(),
    ) as Partial<Claims> | null;
    const isComplete = typeof claims?.exp === 'number' && typeof claims.ondra?.pid === 'string';
    return isComplete ? (claims as Claims) : undefined;
  } catch {
    return undefined;
  }
}

function knownPlayer(world: World, playerId: string): string {
  if (!world.players.has(playerId)) {
    throw new Refusal(
      GrpcStatus.UNAUTHENTICATED,
      `Nobody is called ${playerId}; there are ${[...world.players.keys()].slice(0, 20).join(', ')}`,
    );
  }
  return playerId;
}
