/*
 * Draws the tab icons that carry a mark: a count bubble or a plain dot, both placed by the same
 * themed styles. AnimatedBadge compares the count with the previous one. On a rise it plays the
 * icon's animation and mounts a new CountBubble, which pops in from its own progress value;
 * otherwise it shows the still icon and a resting bubble. React keys decide when a bubble is
 * replaced, and a replaced or removed one shrinks away.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, {
  interpolate,
  Keyframe,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import type { Icons } from '#/base/icons';
import { Animation, type Animations } from '../animations/Animation';
import { usePrevious } from '../hooks/usePrevious';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { TestIdContainers } from '../testIds';
import { CoreColor } from '../theme/colors';
import { CoreAnimationDuration, CoreBorderRadius, CoreFont, standardEasing } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';

/**
 * Anything above is shown as "9+".
 */
const HIGHEST_SHOWN_COUNT = 9;

/**
 * Timing for one half of the pop, so that growing and settling together take the Rapid duration.
 */
const popHalf = { duration: CoreAnimationDuration.Rapid / 2, easing: standardEasing };

/**
 * Played when a bubble leaves, whether its count fell to 0 or its key changed.
 */
const shrink = new Keyframe({
  0: { transform: [{ scale: 1 }], opacity: 1 },
  100: { transform: [{ scale: 0.8 }], opacity: 0, easing: standardEasing },
}).duration(CoreAnimationDuration.Fast);

interface AnimatedBadgeProps {
  count: number;
  icon: Icons;
  iconColor: CoreColor;
  /** Plays once in place of the icon when the count rises. */
  iconAnimation: Animations;
  iconSize?: number;
}

/** An icon with a count that pops in when it rises. */
export function AnimatedBadge({
  count,
  icon,
  iconColor,
  iconAnimation,
  iconSize = IconSize.Large,
}: AnimatedBadgeProps) {
  const { styles } = useThemeStyles(createNavBarBadgeStyles);
  // Without a previous count 0 stands in, so a badge that first appears with a count above 0 is
  // treated as rising.
  const previous = usePrevious(count) ?? 0;
  // Both counts are capped at 10, since from there on the text stays "9+". Going from 9 to 10 is a
  // rise, but from 10 to 12 compares 10 with 10 and plays nothing.
  const limit = HIGHEST_SHOWN_COUNT + 1;
  const isRising = Math.min(count, limit) > Math.min(previous, limit);
  const shown = count > HIGHEST_SHOWN_COUNT ? `${HIGHEST_SHOWN_COUNT}+` : String(count);
  // A rise from 2 to 3 gives the bubble the key "badge-3", so a new one mounts and pops. When a
  // render finds no rise, the key is "static" and the bubble mounts at full size; while that key
  // lasts, a lower count just changes the text.
  return (
    <View style={styles.container}>
      {isRising ? (
        <Animation
          key={count}
          name={iconAnimation}
          loop={false}
          color={iconColor}
          placeholder={<Icon name={icon} size={iconSize} color={iconColor} />}
          style={{ width: iconSize, height: iconSize }}
        />
      ) : (
        <Icon name={icon} size={iconSize} color={iconColor} />
      )}
      {count > 0 && (
        <CountBubble key={isRising ? `badge-${shown}` : 'static'} isNew={isRising} shown={shown} />
      )}
    </View>
  );
}

/** Pops in by its style: in a browser, an entering keyframe that begins out of sight leaves it hidden for good. */
function CountBubble({ isNew, shown }: { isNew: boolean; shown: string }) {
  const { styles } = useThemeStyles(createNavBarBadgeStyles);
  // The start value is read at mount only, so a later change of isNew can't rewind a bubble.
  // Replaying the pop takes a new key.
  const progress = useSharedValue(isNew ? 0 : 1);
  // Halfway through the growth, at progress 0.25, opacity is 0.5 and scale 1.05. At 0.5 the bubble
  // is opaque and largest, 1.3, and then settles to 1.
  const pop = useAnimatedStyle(() => ({
    opacity: interpolate(progress.value, [0, 0.5, 1], [0, 1, 1]),
    // A browser keeps the size with which the bubble comes, still unseen, for when it leaves.
    transform: [{ scale: progress.value ? interpolate(progress.value, [0, 0.5, 1], [0.8, 1.3, 1]) : 1 }],
  }));
  // Stops at 0.5 on the way, so that each half of the pop gets its own easing.
  useEffect(() => {
    if (isNew) progress.set(withSequence(withTiming(0.5, popHalf), withTiming(1, popHalf)));
  }, [isNew, progress]);
  return (
    <Animated.View exiting={shrink} style={[styles.dotStyle, pop]}>
      <Text numberOfLines={1} ellipsizeMode="clip" allowFontScaling={false} style={styles.textStyle}>
        {shown}
      </Text>
    </Animated.View>
  );
}

interface UnseenBadgeProps {
  isSeen: boolean;
  icon: Icons;
  iconColor: CoreColor;
}

/** An icon with a dot until its tab has been visited. */
export function UnseenBadge({ isSeen, icon, iconColor }: UnseenBadgeProps) {
  // Same bubble style as the count, but with a fixed character and no animation.
  const { styles } = useThemeStyles(createNavBarBadgeStyles);
  return (
    <View style={styles.container}>
      <Icon name={icon} size={IconSize.Large} color={iconColor} />
      {!isSeen && (
        <View testID={TestIdContainers.unseenBadge} style={styles.dotStyle}>
          <Text numberOfLines={1} allowFontScaling={false} style={styles.textStyle}>
            •
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * A function of the theme, because border, fill and text colours come from it. The least width
 * equals the height, so one digit never makes the bubble narrower than it is high.
 */
export const createNavBarBadgeStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    container: { alignSelf: 'center' },
    dotStyle: {
      position: 'absolute',
      top: -6,
      end: -6,
      minWidth: 18,
      height: 18,
      paddingHorizontal: 4,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderColor: coreColors[CoreColor.Background],
      borderRadius: CoreBorderRadius.Gigantic,
      backgroundColor: coreColors[CoreColor.ButtonFab],
      zIndex: 1,
    },
    textStyle: {
      fontFamily: CoreFont.SemiBold,
      fontWeight: '600',
      fontSize: 10,
      color: coreColors[CoreColor.TextIconOnPrimary],
    },
  });
