/*
 * Holds the picked friends in the order of picking, up to a maximum, and compares them by account
 * id.
 */
import { useCallback, useState } from 'react';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import type { TovakPlayer } from '#/social/friendsList/sections';

const accountOf = ({ tovakPlayerId }: TovakPlayer) => toPlayerIdentifiers(tovakPlayerId).orvelPlayerId;

/** Friends picked one by one. A friend is an account, wherever they play and whether they are online. */
export function usePickedFriends(mostFriends: number) {
  const [picked, setPicked] = useState<readonly TovakPlayer[]>([]);
  const isPicked = useCallback(
    (friend: TovakPlayer) => picked.some((other) => accountOf(other) === accountOf(friend)),
    [picked],
  );
  const toggle = useCallback(
    (friend: TovakPlayer) =>
      setPicked((current) => {
        // With A and B picked, toggling A leaves B alone, which is shorter and so counts as a
        // removal. Toggling C removes nothing, so C is appended, or the same array is returned
        // when the maximum is reached.
        const others = current.filter((other) => accountOf(other) !== accountOf(friend));
        if (others.length < current.length) return others;
        return current.length < mostFriends ? [...current, friend] : current;
      }),
    [mostFriends],
  );
  // A friend without an account id is left out of pickedIds.
  return { picked, isPicked, toggle, pickedIds: picked.flatMap((friend) => accountOf(friend) ?? []) };
}
