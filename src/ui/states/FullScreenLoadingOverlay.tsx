import { useCallback, useState } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { FadeInFadeOut } from '../primitives/FadeInFadeOut';
import { LoadingArea } from './LoadingArea';

interface FullScreenLoadingOverlayProps {
  visible: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A veil with a spinner over everything in its parent. */
export function FullScreenLoadingOverlay({ visible, style, testID }: FullScreenLoadingOverlayProps) {
  // A spinner that nobody sees would still turn, frame by frame.
  const [isSpinning, setIsSpinning] = useState(visible);
  if (visible && !isSpinning) setIsSpinning(true);
  const stopSpinning = useCallback(() => setIsSpinning(false), []);
  return (
    <FadeInFadeOut
      visible={visible}
      onFadeOut={stopSpinning}
      testID={testID}
      style={[StyleSheet.absoluteFill, styles.veil, style]}
    >
      {isSpinning && <LoadingArea />}
    </FadeInFadeOut>
  );
}

const styles = StyleSheet.create({ veil: { backgroundColor: 'rgba(0,0,0,0.8)' } });
