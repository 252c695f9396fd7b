import { useEffect, useRef } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { __ } from '#/i18n/translate';
import { FadeInFadeOut } from '../primitives/FadeInFadeOut';
import { CoreAnimationDuration } from '../theme/scales';

const DIMMED_OPACITY = 0.7;
/** The tap that opened a sheet, repeated by an impatient finger, must not close it. */
const PRESS_LOCK_MS: number = CoreAnimationDuration.Medium;

interface SheetBackdropProps {
  isShown: boolean;
  isDimmed: boolean;
  onPress: () => void;
}

export function SheetBackdrop({ isShown, isDimmed, onPress }: SheetBackdropProps) {
  const shownAt = useRef(0);
  useEffect(() => {
    if (isShown) shownAt.current = performance.now();
  }, [isShown]);

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={__('BUTTON_CLOSE')}
      aria-hidden={!isShown}
      disabled={!isShown}
      pointerEvents={isShown ? 'auto' : 'none'}
      style={StyleSheet.absoluteFill}
      onPress={() => {
        if (performance.now() - shownAt.current >= PRESS_LOCK_MS) onPress();
      }}
    >
      <FadeInFadeOut visible={isShown} maxOpacity={isDimmed ? DIMMED_OPACITY : 0} style={styles.shade} />
    </Pressable>
  );
}

const styles = StyleSheet.create({ shade: { ...StyleSheet.absoluteFill, backgroundColor: '#000000' } });
