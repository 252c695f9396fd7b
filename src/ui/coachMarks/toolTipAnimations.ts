import { useEffect } from 'react';
import { Keyframe, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { CoreAnimationDuration, DimensionSpace, standardEasing } from '../theme/scales';

/** Where the bubble stands, seen from its target. */
export enum Placement {
  Above = 'above',
  Below = 'below',
}

/** How far the bubble travels away from its target when it enters, and back when it leaves. */
const COACH_MARK_TOOLTIP_GAP = DimensionSpace.Smaller;

const nearTarget: Readonly<Record<Placement, number>> = {
  [Placement.Above]: COACH_MARK_TOOLTIP_GAP,
  [Placement.Below]: -COACH_MARK_TOOLTIP_GAP,
};

/** The content travels inside the container, so it goes twice as far as the arrow. */
export function useEnterAnimations(placement: Placement | undefined) {
  const visibility = useSharedValue(0);
  const distance = nearTarget[placement ?? Placement.Above];
  useEffect(() => {
    if (!placement) return;
    visibility.value = withTiming(1, { duration: CoreAnimationDuration.Fast, easing: standardEasing });
  }, [placement, visibility]);
  const containerEnterStyle = useAnimatedStyle(() => ({
    opacity: visibility.value,
    transform: [{ translateY: distance * (1 - visibility.value) }],
  }));
  const contentEnterStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: distance * (1 - visibility.value) }],
  }));
  return { containerEnterStyle, contentEnterStyle };
}

const leaveTowards = (distance: number, opacity: number) =>
  new Keyframe({
    from: { opacity: 1, transform: [{ translateY: 0 }] },
    to: { opacity, transform: [{ translateY: distance }], easing: standardEasing },
  }).duration(CoreAnimationDuration.Fast);

const exitTo = (distance: number) => ({
  container: leaveTowards(distance, 0),
  content: leaveTowards(distance, 1),
});

export const exitAnimations = {
  [Placement.Above]: exitTo(nearTarget[Placement.Above]),
  [Placement.Below]: exitTo(nearTarget[Placement.Below]),
};
