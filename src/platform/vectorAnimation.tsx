import LottieView, { type AnimationObject } from 'lottie-react-native';
import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface VectorAnimationHandle {
  play: () => void;
}

export interface VectorAnimationProps {
  ref?: Ref<VectorAnimationHandle>;
  source: AnimationObject;
  autoPlay: boolean;
  loop: boolean;
  /** Colours for named layers, in place of the document's own. */
  colorFilters?: { keypath: string; color: string }[];
  onAnimationFinish?: (isCancelled: boolean) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function VectorAnimation({ ref, ...props }: VectorAnimationProps) {
  return <LottieView ref={ref as Ref<LottieView>} {...props} />;
}
