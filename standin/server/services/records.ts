import type { World } from '../world/world';

export function timestamp(ms: number): { seconds: number; nanos: number } {
  return { seconds: Math.floor(ms / 1000), nanos: Math.round(ms % 1000) * 1_000_000 };
}

/** An entry of a player's list as the wire has it. */
export function listEntry(world: World, { playerId, since }: { playerId: string; since: number }) {
  return {
    entity: { id: { playerId: { id: playerId } }, displayName: world.player(playerId).displayName },
    createTime: timestamp(since),
  };
}
