/*
 * Gives telemetry functions that read the store when they are called, so connecting reads no user,
 * push or profile data by itself. The signed-in user comes from a computed value shared by its
 * readers; the push and profile answers are put together anew on each call. A fact that isn't
 * known yet is answered with undefined.
 */
import { compareStructural } from 'mobx';
import { telemetryExpInfo } from '#/data/experiments/experimentsState';
import { getUserPlayerInfo, userState } from '#/data/user/userState';
import { isDefaultAvatar } from '#/players/identity/defaultAvatar';
import { pushNotificationState } from '#/push/PushNotificationState';
import { pushSettingsState } from '#/push/PushSettingsState';
import { friendsListSortOrder } from '#/social/friendsList/friendsListSortOrder';
import { getFriendCounts, getTelemetryPlayer } from '#/social/telemetryFacts';
import { type Tolva, tolvaComputed } from '#/state';
import { provideTelemetrySources, type TelemetryUser } from '#/telemetry/sources';
import { currentThemeState } from '#/ui/theme/themeChoice';

/**
 * The getter builds a new object on every run. Comparing by structure keeps observers quiet when
 * user data changes in a part that isn't copied here.
 */
const telemetryUserState = tolvaComputed<TelemetryUser | undefined>({
  debugName: 'telemetryUser',
  equals: compareStructural,
  get: ({ get }) => {
    const user = get(userState).data;
    // Without a matching persona only personaId is undefined; the account and network ids are
    // still given.
    return (
      user && {
        accountId: user.tokenInfo.userId,
        playerNetworkId: user.personaInfo.playerNetworkId,
        personaId: user.personas.find(({ tovakPlayerId }) => tovakPlayerId === user.tovakPlayerId)?.personaId,
      }
    );
  },
});

/** Tells telemetry where to learn what the rooms above it know. */
export function connectTelemetry(tolva: Tolva): void {
  provideTelemetrySources(tolva, {
    user: (store) => store.get(telemetryUserState),
    player: getTelemetryPlayer,
    friendCounts: getFriendCounts,
    // An undetermined permission is undefined and not false, so "not asked yet" can be told from
    // "refused".
    pushPermission: (store) => {
      const { permissionStatus, hasPushNotificationsEnabled } = store.get(pushNotificationState);
      return permissionStatus === undefined ? undefined : hasPushNotificationsEnabled;
    },
    profileSettings: (store) => {
      const player = getUserPlayerInfo(store)?.data;
      const pushSettings = store.get(pushSettingsState).telemetrySettings;
      // Both the player and the push settings must be there, or the whole answer is missing. A
      // theme that isn't set leaves just that field undefined.
      return (
        player &&
        pushSettings && {
          hasAvatar: !isDefaultAvatar(player.avatarUrls?.small),
          theme: store.get(currentThemeState)?.id,
          friendsOrder: store.get(friendsListSortOrder),
          pushSettings,
        }
      );
    },
    experiments: (store) => store.get(telemetryExpInfo),
  });
}
