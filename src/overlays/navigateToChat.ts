/*
 * Opens a player's chat from outside the screens: closes the sheets, navigates and reports the
 * tap, all within a telemetry context. The hook wraps the same function for components, and its
 * callback stays the same as long as the store does.
 */
import { useCallback } from 'react';
import { ScreenName } from '#/base/routeNames';
import { useTolva, type Tolva } from '#/state';
import { withTelemetryMessageContext, type TelemetryMessage } from '#/telemetry/messages';
import { TelemetryOption } from '#/telemetry/vocabulary';
import { globalNavigate } from './navigation';
import { sheetState } from './sheetQueue';

/** Opens the chat with a player, in place of every open sheet. A message reports the tap. */
export function globalNavigateToChat(tolva: Tolva, tovakPlayerId: string, message?: TelemetryMessage): void {
  const openChat = () => {
    tolva.get(sheetState).closeAllSheets();
    globalNavigate(ScreenName.Chat, { tovakPlayerId });
  };
  // The wrapper returns a function, hence the call at the end. `Chat` replaces an option that the
  // message already carries.
  withTelemetryMessageContext(
    tolva,
    tovakPlayerId,
    undefined,
    openChat,
    message && { ...message, option: TelemetryOption.Chat },
  )();
}

export function useGlobalNavigateToChat(): (tovakPlayerId: string, message?: TelemetryMessage) => void {
  const tolva = useTolva();
  return useCallback((playerId, message) => globalNavigateToChat(tolva, playerId, message), [tolva]);
}
