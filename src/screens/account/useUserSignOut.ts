import { useCallback } from 'react';
import { errorHandler } from '#/base/errorHandler';
import type { TovakJsBindings } from '#/bridge/TovakJsBindings';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { __ } from '#/i18n/translate';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { CoreColor } from '#/ui/theme/colors';

async function reported(context: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    errorHandler(error, context);
  }
}

/** Takes the device and the player's presence away from the session, and ends it. A failed step stops no other. */
export async function signOut({ Notifications, PresenceSession, Identity }: TovakJsBindings): Promise<void> {
  await reported('Notifications.unregisterDevice', () =>
    Notifications.isDeviceRegistered({})?.isRegistered ? Notifications.unregisterDevice({}) : undefined,
  );
  await reported('Presence.detach', () => PresenceSession.detachFromPresenceSession({}));
  await reported('Presence.shutdown', () => PresenceSession.shutdownPresenceSession({}));
  await reported('Identity.logout', () => Identity.logout({}));
}

/** Asks first. */
export function useUserSignOut(): () => void {
  const bindings = useTovakBindings();
  const showConfirmModal = useConfirmModal();
  return useCallback(() => {
    showConfirmModal({
      title: __('TOVAK-MOBILE_ACCOUNT_SETTINGS_SIGN-OUT_MODAL_BODY'),
      confirmButtonProps: {
        label: __('TOVAK-MOBILE_ACCOUNT_SETTINGS_SIGN-OUT_CTA'),
        variant: ButtonVariant.Secondary,
        labelColor: CoreColor.StatusBusy,
        onPress: () => void signOut(bindings),
      },
    });
  }, [bindings, showConfirmModal]);
}
