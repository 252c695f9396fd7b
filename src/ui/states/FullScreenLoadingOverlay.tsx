import { useCallback, useState } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Center } from '../primitives/Center';
import { FadeInFadeOut } from '../primitives/FadeInFadeOut';
import { Spinner } from '../primitives/Spinner';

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
      {isSpinning && (
        <Center>
          <Spinner />
        </Center>
      )}
    </FadeInFadeOut>
  );
}

const styles = StyleSheet.create({ veil: { backgroundColor: 'rgba(0,0,0,0.8)' } });
