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
  return (
    <FadeInFadeOut visible={visible} testID={testID} style={[StyleSheet.absoluteFill, styles.veil, style]}>
      <Center>
        <Spinner />
      </Center>
    </FadeInFadeOut>
  );
}

const styles = StyleSheet.create({ veil: { backgroundColor: 'rgba(0,0,0,0.8)' } });
