import type { Tolva } from '#/state';
import type { TovakPresence } from './TovakPresence';

type FindPresence = (
  tolva: Tolva,
  tovakPlayerId: string,
  tovakSessionId?: string,
) => TovakPresence | undefined;

/** The presence to show for a player, or that of one session; none where the user may not see it. */
export const getPresence: FindPresence = () => undefined;

export const isSubscribedToPlayerIdPresence: (
  tolva: Tolva,
  orvelPlayerId: string | undefined,
) => boolean = () => false;
