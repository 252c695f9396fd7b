/*
 * Gives a callback that closes the open sheets and then opens the report screen for the player;
 * the report itself is not sent from here.
 */
import { useCallback } from 'react';
import { ScreenName } from '#/base/routeNames';
import { globalNavigate } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';

/** Leads to the screen that reports the player. */
export function useReportControl(tovakPlayerId: string): () => void {
  const sheet = useSheet();
  return useCallback(() => {
    sheet.closeAllSheets();
    globalNavigate(ScreenName.Report, { tovakPlayerId });
  }, [sheet, tovakPlayerId]);
}
