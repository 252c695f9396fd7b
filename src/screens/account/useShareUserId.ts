/*
 * Builds a callback that records the press in telemetry and then hands the user's display name,
 * set into a translated text, to the system's share sheet.
 */
import { useCallback } from 'react';
import { WARN_INTERNAL } from '#/base/logging';
import { useUser } from '#/data/user/userState';
import { __ } from '#/i18n/translate';
import { shareText } from '#/platform/shareText';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';

/** Offers the user's own id to their other apps, for friends to find them. */
export function useShareUserId(): () => Promise<void> {
  const veskClient = useVeskClient();
  const displayName = useUser().data?.personaInfo.displayName;
  return useCallback(async () => {
    triggerTelemetryMessage(veskClient, {
      pg_id: 'tab_account',
      msg_id: 'share_orvel_id',
      destination_name: 'share_orvel_id',
    });
    // Comes after the telemetry, so a press counts even while the name isn't loaded.
    if (!displayName) return;
    try {
      await shareText(__('TOVAK-MOBILE_PLAYER_SEARCH_SHARESHEET', { '%playerID%': displayName }));
    } catch (error) {
      // The error ends here: the returned promise still resolves when sharing fails.
      WARN_INTERNAL('Share error', error);
    }
  }, [displayName, veskClient]);
}
