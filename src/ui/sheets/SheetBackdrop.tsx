/*
 * Covers its parent with a pressable black shade that closes what lies over it. While hidden it is
 * still rendered, so the shade can fade both ways, but it is disabled, lets touches through and is
 * kept from screen readers.
 */
import { StyleSheet } from 'react-native';
import { __ } from '#/i18n/translate';
import { Pressable } from '../controls/Pressable';
import { useNoticedPress } from '../hooks/useNoticedPress';
import { FadeInFadeOut } from '../primitives/FadeInFadeOut';

const DIMMED_OPACITY = 0.7;

interface SheetBackdropProps {
  isShown: boolean;
  /**
   * When false, the shade's highest opacity is 0: nothing darkens, yet a press outside still
   * counts.
   */
  isDimmed: boolean;
  onPress: () => void;
}

export function SheetBackdrop({ isShown, isDimmed, onPress }: SheetBackdropProps) {
  const press = useNoticedPress(isShown, onPress);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={__('BUTTON_CLOSE')}
      aria-hidden={!isShown}
      disabled={!isShown}
      pointerEvents={isShown ? 'auto' : 'none'}
      style={StyleSheet.absoluteFill}
      onPress={press}
    >
      <FadeInFadeOut visible={isShown} maxOpacity={isDimmed ? DIMMED_OPACITY : 0} style={styles.shade} />
    </Pressable>
  );
}

const styles = StyleSheet.create({ shade: { ...StyleSheet.absoluteFill, backgroundColor: '#000000' } });
