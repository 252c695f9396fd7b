import { ProductId } from '#/device/productIds';
import type { World } from './world';

const FRIENDS = 2000;
const CHANGES_PER_SECOND = 200;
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
  const timer = setInterval(
    () => {
      for (let change = 0; change < CHANGES_PER_TICK; change++, turn++) {
        const id = ids[(turn * 7) % ids.length] as string;
        const round = Math.floor(turn / ids.length);
        const isLeaving = (turn + round) % 3 === 0;
        if (isLeaving) world.presence.leave(id);
        else world.presence.play(id, { device: 'PC', productId: GAMES[turn % GAMES.length] as string });
      }
    },
    (CHANGES_PER_TICK * 1000) / CHANGES_PER_SECOND,
  );
  return () => clearInterval(timer);
}
