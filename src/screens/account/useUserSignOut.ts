import { useCallback } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { withDeadline } from '#/base/withDeadline';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { __ } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import { isSigningOutState } from '#/presence/presenceSession';
import { pushNotificationState } from '#/push/PushNotificationState';
import { signInState, type Tolva, useTolva } from '#/state';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { CoreColor } from '#/ui/theme/colors';

const LONGEST_STEP_MS = 20_000;
/** Others see it a little later then; nobody waits long for that. */
export const LONGEST_PRESENCE_STEP_MS = 2500;

/** Tells whether the step worked. One without an answer has failed: nobody is kept from signing out. */
async function reported(
  context: string,
  step: () => Promise<unknown>,
  longestMs = LONGEST_STEP_MS,
): Promise<boolean> {
  try {
    await withDeadline(step(), longestMs);
    return true;
  } catch (error) {
    errorHandler(error, context);
    return false;
  }
}

/** Takes the device and the player's presence away from the session, and ends it. A failed step stops no other. */
export async function signOut(tolva: Tolva): Promise<void> {
  if (tolva.getUntracked(isSigningOutState)) return;
  const isCurrent = tolva.get(signInState).hold();
  const { Notifications, PresenceSession, Identity } = tolva.getUntracked(tovakBindingsState);
  const push = tolva.getUntracked(pushNotificationState);
  tolva.set(isSigningOutState, true);
  const { registration } = push;
  push.updatePermissionStatus('unavailable');
  await reported('Notifications.unregisterDevice', async () => {
    // One that is still under way would outlast the sign-out.
    await registration;
    if (isCurrent() && Notifications.isDeviceRegistered({})?.isRegistered) {
      await Notifications.unregisterDevice({});
    }
  });
  await reported(
    'Presence.detach',
    () => PresenceSession.detachFromPresenceSession({}),
    LONGEST_PRESENCE_STEP_MS,
  );
  await reported(
    'Presence.shutdown',
    () => PresenceSession.shutdownPresenceSession({}),
    LONGEST_PRESENCE_STEP_MS,
  );
  const isDone = await reported('Identity.logout', () => Identity.logout({}));
  if (isDone || !isCurrent()) return;
  // The user stays, and with them their notifications.
  tolva.set(isSigningOutState, false);
  push.init();
  showErrorToast(tolva);
}

/** Asks first. */
export function useUserSignOut(): () => void {
  const tolva = useTolva();
  const showConfirmModal = useConfirmModal();
  return useCallback(() => {
    showConfirmModal({
      title: __('TOVAK-MOBILE_ACCOUNT_SETTINGS_SIGN-OUT_MODAL_BODY'),
      confirmButtonProps: {
        label: __('TOVAK-MOBILE_ACCOUNT_SETTINGS_SIGN-OUT_CTA'),
        variant: ButtonVariant.Secondary,
        labelColor: CoreColor.StatusBusy,
        onPress: () => void signOut(tolva),
      },
    });
  }, [tolva, showConfirmModal]);
}
