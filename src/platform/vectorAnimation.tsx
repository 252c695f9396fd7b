import LottieView, { type AnimationObject } from 'lottie-react-native';
import type { ReactNode, Ref } from 'react';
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
  /** Stands there while a browser still fetches its player. */
  placeholder?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function VectorAnimation({ ref, ...props }: VectorAnimationProps) {
  return <LottieView ref={ref as Ref<LottieView>} {...props} />;
}
