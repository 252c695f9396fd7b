/*
 * Loads the world with 2000 friends of one player, then lets a timer start and stop their games
 * until the returned function is called. That ends the changes only; the friends stay, and so do
 * the games still running.
 */
import { ProductId } from '#/device/productIds';
import type { World } from './world';

const FRIENDS = 2000;
/** 200 changes a second. */
const TICK_MS = 50;
const CHANGES_PER_TICK = 10;
const GAMES = [ProductId.Glacen26, ProductId.Veldra26, ProductId.Scrimmo26, ProductId.Quarren26];

/** Gives the player thousands of friends who never sit still. */
export function addCrowd(world: World, playerId: string): () => void {
  const ids = Array.from({ length: FRIENDS }, (_, index) => `crowd-${index + 1}`);
  ids.forEach((id, index) => {
    const displayName = `Fan${String(index + 1).padStart(4, '0')}`;
    world.addPlayer({ id, displayName, tagline: 'One of many', personas: [], start: index % 900 });
    world.social.befriend(playerId, id);
  });

  let turn = 0;
  const playing = new Set<string>();
  const changeOne = () => {
    // 7 and 2000 share no factor, so 2000 turns visit each friend once, beginning with index 7,
    // 14, 21.
    const id = ids[(++turn * 7) % ids.length] as string;
    // A friend who isn't playing fails the delete and starts a game instead.
    if (turn % 3 === 0 && playing.delete(id)) {
      world.presence.leave(id);
    } else {
      playing.add(id);
      world.presence.play(id, { device: 'PC', productId: GAMES[turn % GAMES.length] as string });
    }
  };
  const timer = setInterval(() => {
    for (let change = 0; change < CHANGES_PER_TICK; change++) changeOne();
  }, TICK_MS);
  return () => clearInterval(timer);
}
