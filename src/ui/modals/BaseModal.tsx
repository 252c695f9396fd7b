import { createContext, useContext, useEffect, type ReactNode } from 'react';
import { Modal, StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { __ } from '#/i18n/translate';
import { useModal } from '#/overlays/modalQueue';
import { Pressable } from '../controls/Pressable';
import { useNoticedPress } from '../hooks/useNoticedPress';
import { CoreAnimationDuration } from '../theme/scales';

const HIDDEN_SHIFT = 40;

/** The queue entry that a dialog is drawn for. */
export const ModalEntryContext = createContext<number | undefined>(undefined);

interface BaseModalProps {
  /** Turning it false slides the dialog away and takes it out of the queue. */
  isVisible: boolean;
  /** Called by a tap beside the card and by the back key. */
  onClose: () => void;
  /** What a browser's screen reader says when the dialog comes. */
  label?: string;
  testID?: string;
  children: ReactNode;
}

/** The frame of every dialog: a card in the middle of a dimmed window. */
export function BaseModal({ isVisible, onClose, label, testID, children }: BaseModalProps) {
  const { closeModal } = useModal();
  const entryId = useContext(ModalEntryContext);
  const pressBeside = useNoticedPress(isVisible, onClose);
  const shift = useSharedValue(HIDDEN_SHIFT);
  const opacity = useSharedValue(0);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.value }));
  const rise = useAnimatedStyle(() => ({ opacity: opacity.value, transform: [{ translateY: shift.value }] }));

  useEffect(() => {
    const timing = {
      duration: CoreAnimationDuration.Fast,
      easing: isVisible ? Easing.out(Easing.quad) : Easing.in(Easing.quad),
    };
    shift.set(withTiming(isVisible ? 0 : HIDDEN_SHIFT, timing));
    opacity.set(
      withTiming(isVisible ? 1 : 0, timing, (finished) => {
        if (finished && !isVisible && entryId !== undefined) scheduleOnRN(closeModal, entryId);
      }),
    );
  }, [isVisible, entryId, closeModal, opacity, shift]);

  return (
    <Modal
      transparent
      visible
      animationType="none"
      onRequestClose={onClose}
      aria-label={label}
      testID={testID}
    >
      <Animated.View style={[styles.shade, fade]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={__('BUTTON_CLOSE')}
          style={StyleSheet.absoluteFill}
          onPress={pressBeside}
        />
      </Animated.View>
      <View
        // Otherwise an iPhone has no view for it, and nothing hears the gesture.
        collapsable={false}
        pointerEvents="box-none"
        style={styles.center}
        onAccessibilityEscape={onClose}
      >
        <Animated.View style={rise}>{children}</Animated.View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  shade: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.8)' },
  center: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
