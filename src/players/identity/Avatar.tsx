/*
 * Joins a player's picture, presence and subscription state into an avatar, in two variants.
 * Avatar draws what is known at once, while AvatarWithLoading keeps the picture small inside a
 * ring until a presence arrives, then lets it grow and adds the indicator. Both draw through the
 * parts in AvatarContent, and both hand the same showIndicator to the picture and the indicator,
 * so that the hole and the icon come and go together.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { isPresenceKnownState } from '#/presence/PresenceFragmentStore';
import { isSubscribedToPlayerIdPresence } from '#/presence/presenceLookups';
import { useTolva } from '#/state';
import { Animation, Animations } from '#/ui/animations/Animation';
import { AfterAWhile } from '#/ui/states/AfterAWhile';
import { CoreAnimationDuration } from '#/ui/theme/scales';
import { AvatarContainer, AvatarPicture, AvatarSize, PresenceIndicator } from './AvatarContent';
import { useFirstOnlinePresence } from './playerPresence';

/**
 * Passed on so that users of the avatar can take its sizes from the same module.
 */
export { AvatarSize };

/** The indicator waits until the picture has grown. */
const INDICATOR_DELAY_MS = 300;
/**
 * A picture of 48 points is drawn at 38.4 while it waits. The container keeps its full size, so
 * nothing around it moves.
 */
const LOADING_SCALE = 0.8;

/**
 * The one source for both variants. A status needs two things: presence is known at all, and this
 * player's Orvel id is subscribed to. Otherwise a missing presence would say nothing about the
 * player.
 */
function useAvatarInfo(tovakPlayerId: string) {
  const tolva = useTolva();
  const { data: playerInfo } = usePlayerInfo(tovakPlayerId);
  return {
    playerInfo,
    uri: playerInfo?.avatarUrls?.medium,
    hasStatus:
      tolva.get(isPresenceKnownState) && isSubscribedToPlayerIdPresence(tolva, playerInfo?.orvelPlayerId),
    presence: useFirstOnlinePresence(tovakPlayerId),
  };
}

interface AvatarProps {
  tovakPlayerId: string;
  size: AvatarSize;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A player's picture with the presence cut into its corner. */
export const Avatar = observer(function Avatar({
  tovakPlayerId,
  size,
  hideStatusIndicator = false,
  containerStyle,
}: AvatarProps & { hideStatusIndicator?: boolean }) {
  const { playerInfo, uri, hasStatus, presence } = useAvatarInfo(tovakPlayerId);
  // The tiny size goes without an indicator, whatever the caller asks for.
  const showIndicator = !hideStatusIndicator && hasStatus && size !== AvatarSize.Tiny;
  return (
    <AvatarContainer size={size} displayName={playerInfo?.displayName} containerStyle={containerStyle}>
      <AvatarPicture uri={uri} size={size} showIndicator={showIndicator} presence={presence} />
      {showIndicator && <PresenceIndicator size={size} presence={presence} />}
    </AvatarContainer>
  );
});

/** The user's own picture, in a turning ring until the user's presence is known. */
export const AvatarWithLoading = observer(function AvatarWithLoading({
  tovakPlayerId,
  size,
  containerStyle,
}: AvatarProps) {
  const { playerInfo, uri, hasStatus, presence } = useAvatarInfo(tovakPlayerId);
  const isFound = presence !== undefined;
  // When status and presence are there at mount, the indicator shows from the first frame and the
  // scale starts at 1, so nothing appears to load.
  const [showIndicator, setShowIndicator] = useState(hasStatus && isFound);
  const scale = useSharedValue(isFound ? 1 : LOADING_SCALE);
  // Follows the shared value, so the growth runs without rendering the component again.
  const growth = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));

  // Runs on mount and whenever a presence comes or goes. On arrival the picture grows and the
  // indicator follows after 300 ms; on loss the delay is 0, so the indicator goes while the
  // picture starts to shrink.
  useEffect(() => {
    scale.set(withTiming(isFound ? 1 : LOADING_SCALE, { duration: CoreAnimationDuration.Fast }));
    const timer = setTimeout(() => setShowIndicator(isFound), isFound ? INDICATOR_DELAY_MS : 0);
    // Without this, a presence lost within the 300 ms would still get its indicator from the old
    // timer, and a timer could fire after unmounting.
    return () => clearTimeout(timer);
  }, [isFound, scale]);

  return (
    <AvatarContainer size={size} displayName={playerInfo?.displayName} containerStyle={containerStyle}>
      {!isFound && (
        <AfterAWhile>
          <Animation name={Animations.CircularLoader} style={styles.loader} />
        </AfterAWhile>
      )}
      <Animated.View style={growth}>
        <AvatarPicture uri={uri} size={size} showIndicator={showIndicator} presence={presence} />
      </Animated.View>
      {showIndicator && <PresenceIndicator size={size} presence={presence} />}
    </AvatarContainer>
  );
});

/**
 * Fills the container from behind the picture, so the ring shows around its shrunken edge.
 */
const styles = StyleSheet.create({ loader: { position: 'absolute', width: '100%', height: '100%' } });
