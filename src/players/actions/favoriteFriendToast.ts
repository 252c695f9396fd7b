/*
 * Chooses the toast for a player who has just become a favourite, from two states read at the
 * moment of the call. The cases are tried in order and the first that fits wins, so an open hint
 * outranks the notification setting. The reads are untracked, so a caller doesn't start to follow
 * these states.
 */
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { CoachMarkId } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { coachMarksState } from '#/overlays/coachMarks';
import { globalNavigate } from '#/overlays/navigation';
import { sheetState } from '#/overlays/sheetQueue';
import type { FeedbackToastContent } from '#/overlays/showToast';
import { pushSettingsState, PushSettingType } from '#/push/PushSettingsState';
import { type Tolva, untrackedContext } from '#/state';

/** What a new favourite is good for now: the hint beside the star has told already, or notifications are on or off. */
export const getFavoriteFriendToast = (tolva: Tolva): FeedbackToastContent =>
  untrackedContext(() => {
    // With the hint on screen a header is enough, whether notifications are on or off.
    if (tolva.get(coachMarksState).visibleCoachMarkWithId(CoachMarkId.FavouriteFriend)) {
      return {
        title: __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-TOAST-HEADER'),
        icon: Icons.Star,
        telemetryId: 'tst_fav_friend_coachmark',
      };
    }
    // Needs push and the setting for players coming online; if either is off, the toast below
    // applies.
    if (tolva.get(pushSettingsState).isPushAndSettingEnabled(PushSettingType.PlayerOnline)) {
      return {
        title: __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-TOAST-HEADER'),
        message: __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-TOAST-BODY'),
        icon: Icons.Notified,
        telemetryId: 'tst_fav_friend_no_cta',
      };
    }
    return {
      title: __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-TOAST-HEADER-NO-PN'),
      message: __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-TOAST-BODY-NO-PN'),
      icon: Icons.Notified,
      telemetryId: 'tst_fav_friend_enable_pn',
      cta: {
        title: __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-TOAST-CTA'),
        telemetryOption: 'turn_on',
        // Runs on a press of the toast's button, perhaps long after the toast was chosen, so it
        // looks up the sheets then.
        action: () => {
          tolva.get(sheetState).closeAllSheets();
          globalNavigate(ScreenName.PushNotifications);
        },
      },
    };
  });
