/*
 * Draws the body of the hint beside the favourite star: a title with a close button and two
 * reasons for having favourites. The first reason is worded by whether notifications for players
 * coming online are on, and changes with that setting. While shown it reports one impression,
 * built from the caller's telemetry and what is known of the player's presence.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { CoachMarkId } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { useCoachMarks } from '#/overlays/coachMarks';
import { usePresence } from '#/presence/presenceLookups';
import { PushSettingType, usePushSettingsState } from '#/push/PushSettingsState';
import { useTolva } from '#/state';
import { useTelemetryImpression } from '#/telemetry/impressions';
import {
  getContextPresence,
  getPlatformStatus,
  getTelemetryContextRel,
  type TelemetryMessage,
} from '#/telemetry/messages';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { TooltipCloseButton } from '#/ui/tooltips/ToolTip';

/**
 * telemetryInfo is required because the impression is built on it; without a session id the
 * presence is looked up by player alone.
 */
interface CoachMarkToolTipFavouriteFriendProps {
  tovakPlayerId: string;
  tovakSessionId?: string;
  telemetryInfo: TelemetryMessage;
}

/** Tells once what favourites are good for. */
export const CoachMarkToolTipFavouriteFriend = observer(function CoachMarkToolTipFavouriteFriend({
  tovakPlayerId,
  tovakSessionId,
  telemetryInfo,
}: CoachMarkToolTipFavouriteFriendProps) {
  const tolva = useTolva();
  // The close button hides the hint and marks it as seen in one call, so closing it also settles
  // that it was shown.
  const coachMarks = useCoachMarks();
  const isNotified = usePushSettingsState().isPushAndSettingEnabled(PushSettingType.PlayerOnline);
  const { data: presence } = usePresence(tovakPlayerId, tovakSessionId);
  // The fields named here come after the caller's context and replace those of the same name; the
  // rest of that context is kept. The presence may still be undefined, and is passed on as it is.
  useTelemetryImpression({
    ...telemetryInfo,
    context: {
      ...telemetryInfo.context,
      brannic: toPlayerIdentifiers(tovakPlayerId).orvelPlayerId,
      plat: getPlatformStatus(presence),
      rel: getTelemetryContextRel(tolva, tovakPlayerId),
      presence: getContextPresence(presence),
      coach_mark: 'fav_frnd',
    },
  });
  return (
    <VStack gap={DimensionSpace.Smaller}>
      <HStack>
        <Text bold size={TextSize.Size2} style={styles.fill}>
          {__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-COACH-MARK-TITLE')}
        </Text>
        <TooltipCloseButton onPress={() => coachMarks.hideAndSetCoachMarkSeen(CoachMarkId.FavouriteFriend)} />
      </HStack>
      <Reason
        icon={Icons.Notified}
        text={
          isNotified
            ? __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-COACH-MARK-BODY-PN')
            : __('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-COACH-MARK-BODY-NO-PN')
        }
      />
      <Reason icon={Icons.Star} text={__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_FF-COACH-MARK-BODY-PINNED')} />
    </VStack>
  );
});

/**
 * One line of the hint. The text takes the width the icon leaves, so a long translation wraps
 * beside the icon.
 */
const Reason = ({ icon, text }: { icon: Icons; text: string }) => (
  <HStack gap={DimensionSpace.Smaller}>
    <Icon name={icon} size={IconSize.Medium} />
    <Text size={TextSize.Size3} style={styles.fill}>
      {text}
    </Text>
  </HStack>
);

/**
 * Shared by the title and the reasons; in the title row it pushes the close button to the far end.
 */
const styles = StyleSheet.create({ fill: { flex: 1 } });
