/*
 * Gives a callback that reads the block list at the press, closes the sheets and opens the
 * matching screen. Nothing is blocked or unblocked here.
 */
import { useCallback } from 'react';
import { ScreenName } from '#/base/routeNames';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { globalNavigate } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { getIsBlocked } from '#/social/blocking/blockList';
import { untrackedContext, useTolva } from '#/state';

/** Leads to the screen that blocks the player, or to the one that unblocks them. */
export function useBlockToggleControls(tovakPlayerId: string): () => void {
  const tolva = useTolva();
  const sheet = useSheet();
  return useCallback(() => {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    // Read at the press and untracked, so the callback stays the same when the block list changes
    // and still picks the right screen.
    const isBlocked = untrackedContext(() => getIsBlocked(tolva, orvelPlayerId));
    sheet.closeAllSheets();
    globalNavigate(isBlocked ? ScreenName.Unblock : ScreenName.Block, { tovakPlayerId });
  }, [sheet, tolva, tovakPlayerId]);
}
