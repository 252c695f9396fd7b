/*
 * Draws the star button that makes a friend a favourite or takes that back. A press runs the
 * toggle and changes nothing here; the fill, colour, label and bounce all follow the favourites
 * store, so they also react when the change comes from elsewhere.
 */
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { Easing, interpolate, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Icons } from '#/base/icons';
import { useIsFavoriteFriend } from '#/friends/favoriteFriends';
import { __ } from '#/i18n/translate';
import { HapticFeedbackType } from '#/platform/haptics';
import type { TelemetryMessage } from '#/telemetry/messages';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { AnimatedIcon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { TestIdButtons } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreAnimationDuration } from '#/ui/theme/scales';
import { useOrvelFavoriteFriendToggle } from '../actions/useOrvelFavoriteFriendToggle';

/** The star shrinks, swells and settles when a friend becomes a favourite. */
const bounce = { progress: [0, 0.05, 0.35, 0.55, 0.75, 1], scale: [1, 0.8, 1.2, 0.9, 1.1, 1] };

interface FavouriteFriendToggleButtonProps {
  tovakPlayerId: string;
  tovakSessionId?: string;
  telemetryInfo: TelemetryMessage;
}

export const FavouriteFriendToggleButton = observer(function FavouriteFriendToggleButton({
  tovakPlayerId,
  tovakSessionId,
  telemetryInfo,
}: FavouriteFriendToggleButtonProps) {
  const isFavorite = useIsFavoriteFriend(tovakPlayerId);
  const toggle = useOrvelFavoriteFriendToggle(tovakPlayerId, tovakSessionId, telemetryInfo);
  // Starts at the end for someone who is a favourite already, so the star doesn't bounce just
  // because the card opens.
  const progress = useSharedValue(isFavorite ? 1 : 0);
  // Progress is mapped piece by piece onto the scale. At 0.2, halfway between the stops 0.05 and
  // 0.35, the scale is halfway between 0.8 and 1.2, which is 1.
  const starStyle = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(progress.value, bounce.progress, bounce.scale) }],
  }));
  // Linear easing keeps the stops of the bounce as plain shares of the duration. Taking a
  // favourite back sets progress to 0 at once, without a bounce: the scale is 1 at both ends, so a
  // resting star doesn't jump. Without that reset the next run would go from 1 to 1 and show
  // nothing.
  useEffect(() => {
    const timing = { duration: CoreAnimationDuration.Medium, easing: Easing.linear };
    progress.set(isFavorite ? withTiming(1, timing) : 0);
  }, [isFavorite, progress]);

  return (
    <Button
      variant={ButtonVariant.Secondary}
      size={ButtonSize.Large}
      icon={
        <AnimatedIcon
          allowFontScaling
          name={Icons.Star}
          size={IconSize.Large}
          filled={isFavorite}
          color={isFavorite ? CoreColor.YellowPrimary : CoreColor.TextIconLight}
          style={starStyle}
        />
      }
      accessibilityLabel={
        isFavorite
          ? __('TOVAK-SOCIAL_PLAYER-ACTIONS_REMOVE-FAVORITE')
          : __('TOVAK-SOCIAL_PLAYER-ACTIONS_ADD-FAVORITE')
      }
      hapticFeedback={HapticFeedbackType.ImpactLight}
      testID={TestIdButtons.toggleFavoriteFriend}
      onPress={() => void toggle()}
    />
  );
});
