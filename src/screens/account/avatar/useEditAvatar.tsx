/*
 * Gives a screen one function to call when the user wants to change the avatar. Depending on a
 * feature toggle, that function opens the sheet in the app or asks whether to go to the account
 * portal. The portal path also sends telemetry, while the sheet path sends none from here.
 */
import { openPage } from '#/base/openPage';
import { SheetId } from '#/base/routeNames';
import { setting } from '#/base/settings';
import { isProductionBuild } from '#/device/environment';
import { FeatureId, useIsFeatureEnabled } from '#/device/featureToggles';
import { __ } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { developmentServerUrl } from '#/platform/developmentServer';
import { useTolva } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { useVeskClient } from '#/telemetry/veskClientState';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { EditAvatarSheet } from './EditAvatarSheet';

const PORTAL_PRODUCTION = setting('accountPortal.prod', `${developmentServerUrl}/account`);
const PORTAL = setting('accountPortal.test', `${developmentServerUrl}/account`);

/** Changes the user's avatar here, where the feature is on, and otherwise leads to where it can be changed. */
export function useEditAvatar(): () => void {
  // Both hooks run on every render, even though one result is used. React needs the same hooks in
  // the same order, and the toggle may change between renders.
  const editHere = useEditAvatarSheet();
  const editAtPortal = useEditAvatarModal();
  return useIsFeatureEnabled(FeatureId.AvatarCustomization) ? editHere : editAtPortal;
}

function useEditAvatarSheet(): () => void {
  const sheet = useSheet();
  return () => void sheet.showSheet(SheetId.EditAvatar, () => <EditAvatarSheet />);
}

function useEditAvatarModal(): () => void {
  const tolva = useTolva();
  const veskClient = useVeskClient();
  const confirm = useConfirmModal();
  // The two messages differ in page and option: 'edit' for asking, 'open_orvel_account' for
  // agreeing.
  const report = (pg_id: string, option: string) =>
    triggerTelemetryMessage(veskClient, {
      pg_id,
      msg_id: 'profile_avatar',
      destination_name: 'profile_avatar',
      option,
    });
  return () => {
    confirm({
      title: __('TOVAK-MOBILE_ACCOUNT_EDIT-AVATAR_ORVEL-PORTAL-REDIRECT_TITLE'),
      message: __('TOVAK-MOBILE_ACCOUNT_EDIT-AVATAR_ORVEL-PORTAL-REDIRECT_DESC'),
      confirmButtonProps: {
        label: __('TOVAK-MOBILE_ACCOUNT_EDIT-AVATAR_ORVEL-PORTAL-REDIRECT_CTA'),
        onPress: () => {
          // The screen is looked up at the press, before openPage leads away from it.
          report(getCurrentTelemetryScreen(tolva), 'open_orvel_account');
          openPage(isProductionBuild(tolva) ? PORTAL_PRODUCTION : PORTAL);
        },
      },
    });
    // Sent as soon as the dialog has been requested, whatever the user then answers. An 'edit'
    // with no 'open_orvel_account' after it therefore means that the user didn't confirm.
    report('tab_account', 'edit');
  };
}
