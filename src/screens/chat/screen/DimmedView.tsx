/*
 * Covers its parent with a shade that fades in, and sends both a press and the back key to the
 * same onPress; it does not hide itself, so the parent has to stop rendering it.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { __ } from '#/i18n/translate';
import { onBackKey } from '#/platform/backKey';
import { Pressable } from '#/ui/controls/Pressable';
import { FadeIn } from '#/ui/primitives/FadeIn';

interface DimmedViewProps {
  onPress: () => void;
  testID?: string;
}

/** Darkens its parent. A press anywhere and the back key end it. */
export function DimmedView({ onPress, testID }: DimmedViewProps) {
  useEffect(
    () =>
      onBackKey(() => {
        onPress();
        // Tells that the key press has been dealt with, so that it does not also leave the screen.
        return true;
      }),
    [onPress],
  );
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel={__('BUTTON_CLOSE')}
      onPress={onPress}
      style={StyleSheet.absoluteFill}
    >
      <FadeIn style={styles.shade} />
    </Pressable>
  );
}

const styles = StyleSheet.create({ shade: { flex: 1, backgroundColor: 'rgba(0,0,0,0.8)' } });
