/*
 * Opens a player's card as a sheet with the blurred avatar behind it, either directly with a Tolva
 * at hand or through a hook that returns a handler for presses.
 */
import { SheetId } from '#/base/routeNames';
import { sheetState } from '#/overlays/sheetQueue';
import { type Tolva, useTolva } from '#/state';
import { PlayerInfoSheet, type PlayerInfoSheetParams } from './PlayerInfoSheet';
import { PlayerInfoSheetBackground } from './PlayerInfoSheetBackground';

/** Opens a player's card in place of every open sheet. */
export function getShowPlayerInfoSheet(tolva: Tolva, params: PlayerInfoSheetParams): void {
  const sheets = tolva.get(sheetState);
  // Has to come before showSheet: the other way round, the new card would be among the sheets that
  // get closed.
  sheets.closeAllSheets();
  void sheets.showSheet(SheetId.PlayerInfo, () => <PlayerInfoSheet {...params} />, {
    modalOptions: { enableDynamicSizing: true },
    sheetBackgroundExtraElement: <PlayerInfoSheetBackground tovakPlayerId={params.tovakPlayerId} />,
  });
}

export function useShowPlayerInfoSheet(
  tovakPlayerId: string,
  tovakSessionId?: string,
  telemetryInfo?: PlayerInfoSheetParams['telemetryInfo'],
  options?: PlayerInfoSheetParams['options'],
): () => void {
  const tolva = useTolva();
  // Opens nothing during render; the sheets are looked up when the handler runs.
  return () => getShowPlayerInfoSheet(tolva, { tovakPlayerId, tovakSessionId, telemetryInfo, options });
}
