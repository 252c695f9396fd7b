/*
 * Sends one report of the user's settings through the telemetry client as soon as all its parts
 * are there. The session id, the matching user and the push permission are read during render, so
 * the hook relies on its component rendering again when they change; the profile settings are
 * awaited inside the effect.
 */
import { useEffect } from 'react';
import { FriendsSortOrder } from '#/device/AppConfigState';
import { getCurrentLocale } from '#/i18n/locale';
import { useTolva, whenDefined } from '#/state';
import { telemetrySourcesState } from './sources';
import { useVeskClient } from './veskClientState';

const friendsOrderWords: Record<FriendsSortOrder, string> = {
  [FriendsSortOrder.ONLINE_STATUS]: 'status',
  [FriendsSortOrder.ALPHABETICAL]: 'alphabetical',
  [FriendsSortOrder.FAVORITES]: 'favorites',
  [FriendsSortOrder.RECENCY]: 'recently_added',
};

/** Reports how the user has set up the app, once in each telemetry session. Run it in an observed screen part. */
export function useTelemetryBootEvents(): void {
  const tolva = useTolva();
  const client = useVeskClient();
  const { sid, info } = client;
  const sources = tolva.get(telemetrySourcesState);
  const user = sources.user(tolva);
  const pushPermission = sources.pushPermission(tolva);
  // Right after a sign-in the client can still stand for the previous user.
  const isUserKnown = user !== undefined && user.accountId === info?.brannicId;

  useEffect(() => {
    // A missing part ends this run, and its place in the dependency list brings the next one. The
    // permission is compared with undefined alone, so a value of false is still reported.
    if (!sid || !isUserKnown || pushPermission === undefined) return;
    // The returned function becomes the effect's cleanup, which React runs before the next run and
    // on unmount.
    return whenDefined(
      () => sources.profileSettings(tolva),
      ({ hasAvatar, theme, friendsOrder, pushSettings }) =>
        client.triggerSettings({
          status: 'at_boot',
          settings: [
            { name: 'has_avatar', value: String(hasAvatar) },
            { name: 'app_theme', value: theme },
            { name: 'locale', value: getCurrentLocale() },
            { name: 'friends_order', value: friendsOrderWords[friendsOrder] },
            { name: 'push_notifications', value: String(pushPermission) },
            ...pushSettings,
          ],
          type: 'player_profile',
        }),
    );
  }, [client, tolva, sources, user, isUserKnown, sid, pushPermission]);
}
