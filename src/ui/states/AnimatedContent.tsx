import { useState, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Keyframe, LayoutAnimationConfig } from 'react-native-reanimated';
import { isRTL } from '#/i18n/translate';
import { CoreAnimationDuration, standardEasing } from '../theme/scales';

export interface AnimationValues {
  translateX: number;
  translateY: number;
  opacity: number;
}

interface AnimationPair {
  /** While shown. */
  inValue: AnimationValues;
  /** While away. */
  outValue: AnimationValues;
}

const shown: AnimationValues = { translateX: 0, translateY: 0, opacity: 1 };

const contentAreaAnimationValues = (outValue?: AnimationValues): AnimationPair => ({
  inValue: shown,
  outValue: outValue ?? { translateX: isRTL() ? 30 : -30, translateY: 0, opacity: 0 },
});

const emptyAreaAnimationValues: AnimationPair = {
  inValue: shown,
  outValue: { translateX: 0, translateY: 30, opacity: 0 },
};

const frame = ({ translateX, translateY, opacity }: AnimationValues) => ({
  opacity,
  transform: [{ translateX }, { translateY }],
});

const move = (from: AnimationValues, to: AnimationValues) =>
  new Keyframe({ 0: frame(from), 100: { ...frame(to), easing: standardEasing } }).duration(
    CoreAnimationDuration.Fast,
  );

const animations = ({ inValue, outValue }: AnimationPair) => ({
  entering: move(outValue, inValue),
  exiting: move(inValue, outValue),
});

const emptyAreaAnimations = animations(emptyAreaAnimationValues);

/** For an empty area that a screen removes by itself. */
export const useEmptyAreaExitingAnimation = () => emptyAreaAnimations.exiting;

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
  const [contentAnimations] = useState(() =>
    animations(contentAreaAnimationValues(contentAnimationOutValue)),
  );
  return (
    <View style={styles.fill}>
      <LayoutAnimationConfig skipEntering skipExiting>
        {showContent && (
          <Animated.View key="content" {...contentAnimations} style={styles.fill}>
            {children}
          </Animated.View>
        )}
      </LayoutAnimationConfig>
      <LayoutAnimationConfig skipEntering skipExiting>
        {!showContent && (
          <Animated.View key="empty" {...emptyAreaAnimations} style={styles.fill}>
            {emptyArea}
          </Animated.View>
        )}
      </LayoutAnimationConfig>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
