/*
 * Swaps a content area and an empty area, letting the old one slide and fade out while the new one
 * comes in. Leaving is done by a Reanimated keyframe, coming in by a shared value that runs from 1
 * to 0 and scales the distance to the resting place. Each area sits in its own
 * LayoutAnimationConfig, which stays mounted across a switch: skipExiting suppresses the exit only
 * when the config itself goes, so removing the whole component plays none.
 */
import { useEffect, useState, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Keyframe,
  LayoutAnimationConfig,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { isRTL } from '#/i18n/translate';
import { CoreAnimationDuration, standardEasing } from '../theme/scales';

export interface AnimationValues {
  translateX: number;
  translateY: number;
  opacity: number;
}

const shown: AnimationValues = { translateX: 0, translateY: 0, opacity: 1 };

/**
 * A function, because the reading direction is looked up when it is called; content leaves to the
 * left, or to the right in a right-to-left language.
 */
const contentAway = (): AnimationValues => ({ translateX: isRTL() ? 30 : -30, translateY: 0, opacity: 0 });
const emptyAreaAway: AnimationValues = { translateX: 0, translateY: 30, opacity: 0 };

const frame = ({ translateX, translateY, opacity }: AnimationValues) => ({
  opacity,
  transform: [{ translateX }, { translateY }],
});

const leaveTo = (away: AnimationValues) =>
  new Keyframe({ 0: frame(shown), 100: { ...frame(away), easing: standardEasing } }).duration(
    CoreAnimationDuration.Fast,
  );

const emptyAreaExit = leaveTo(emptyAreaAway);

/** For an empty area that a screen removes by itself. */
export const useEmptyAreaExitingAnimation = () => emptyAreaExit;

interface AnimatedContentProps {
  showContent: boolean;
  emptyArea?: ReactElement;
  /** Where the content comes from and leaves to. */
  contentAnimationOutValue?: AnimationValues;
  children?: ReactNode;
}

/** Content and empty area take each other's place in a movement; the first one shown just stands there. */
export function AnimatedContent({
  showContent,
  emptyArea,
  contentAnimationOutValue,
  children,
}: AnimatedContentProps) {
  // Worked out once per mount, so the keyframe isn't rebuilt at each render; a later change of
  // contentAnimationOutValue has no effect.
  const [contentAnimation] = useState(() => {
    const away = contentAnimationOutValue ?? contentAway();
    return { away, exiting: leaveTo(away) };
  });
  const [first] = useState(showContent);
  const [hasSwitched, setSwitched] = useState(false);
  // Set during render, so React renders again before it mounts the new area, which reads
  // isEntering only at its mount. Starting with content, the first change to empty turns this on,
  // and it stays on for every switch after that.
  if (showContent !== first && !hasSwitched) setSwitched(true);
  return (
    <View style={styles.fill}>
      <LayoutAnimationConfig skipExiting>
        {showContent && (
          <Area key="content" {...contentAnimation} isEntering={hasSwitched}>
            {children}
          </Area>
        )}
      </LayoutAnimationConfig>
      <LayoutAnimationConfig skipExiting>
        {!showContent && (
          <Area key="empty" away={emptyAreaAway} exiting={emptyAreaExit} isEntering={hasSwitched}>
            {emptyArea}
          </Area>
        )}
      </LayoutAnimationConfig>
    </View>
  );
}

interface AreaProps {
  /** Where it comes from. */
  away: AnimationValues;
  exiting: ReturnType<typeof leaveTo>;
  isEntering: boolean;
  children?: ReactNode;
}

/** It comes in by its style: in a browser, an entering keyframe would leave it with the size that it began with. */
function Area({ away, exiting, isEntering, children }: AreaProps) {
  // The share of the way still to go: 1 is fully away, 0 is in place. At 0.5, with an away of -30
  // and opacity 0, the area stands at -15 with opacity 0.5.
  const distance = useSharedValue(isEntering ? 1 : 0);
  const movement = useAnimatedStyle(() => ({
    opacity: 1 - (1 - away.opacity) * distance.value,
    transform: [
      { translateX: away.translateX * distance.value },
      { translateY: away.translateY * distance.value },
    ],
  }));
  useEffect(() => {
    // For an area that isn't entering this runs from 0 to 0, so nothing moves.
    distance.set(withTiming(0, { duration: CoreAnimationDuration.Fast, easing: standardEasing }));
  }, [distance]);
  return (
    <Animated.View exiting={exiting} style={[styles.fill, movement]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
