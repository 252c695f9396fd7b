import { observer } from 'mobx-react-lite';
import { useEffect, useState, type ReactNode } from 'react';
import { AccessibilityInfo, StyleSheet } from 'react-native';
import Animated, {
  type DerivedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSheet } from '#/overlays/sheetQueue';
import { currentToastState, useToast, type ToastQueueEntry } from '#/overlays/toastQueue';
import { useTolvaGet } from '#/state';
import { useContentAndKeyboardAwareBottomInset } from '../navigation/bottomInsets';
import { TestIdToasts } from '../testIds';
import { CoreAnimationDuration, DimensionSpace, standardEasing } from '../theme/scales';
import { Toast, ToastSimple } from './Toast';

const HIDDEN_SHIFT = 10;

const timing = { duration: CoreAnimationDuration.Fast, easing: standardEasing };

/** Draws the oldest toast above everything but dialogs. */
export const ToastOverlay = observer(function ToastOverlay() {
  const toast = useTolvaGet(currentToastState);
  // Followed also while there is no toast: a keyboard tells its height only when it moves.
  const bottomInset = useContentAndKeyboardAwareBottomInset();
  return toast ? <ToastPresenter key={toast.id} toast={toast} bottomInset={bottomInset} /> : null;
});

/** Shows a toast for its time. The next one comes when it has left. */
const ToastPresenter = observer(function ToastPresenter({
  toast,
  bottomInset,
}: {
  toast: ToastQueueEntry;
  bottomInset: DerivedValue<number>;
}) {
  const { closeToast } = useToast();
  const [isVisible, setVisible] = useState(true);
  // It often speaks of a button of the sheet, which must stay free.
  const { isSheetShowing } = useSheet();
  const [isAtTop, setAtTop] = useState(isSheetShowing);
  if (isSheetShowing && !isAtTop) setAtTop(true);
  const { id, timeoutMs, content } = toast;
  const { title, message } = content;

  useEffect(() => {
    const hiding = setTimeout(() => setVisible(false), timeoutMs);
    // By the clock: an animation can be cut short, and then never reports its end.
    const closing = setTimeout(() => closeToast(id), timeoutMs + CoreAnimationDuration.Fast);
    return () => {
      clearTimeout(hiding);
      clearTimeout(closing);
    };
  }, [closeToast, id, timeoutMs]);

  useEffect(() => {
    // A browser speaks alerts by itself.
    AccessibilityInfo.announceForAccessibility([title, message].filter(Boolean).join('\n'));
  }, [title, message]);

  const Content = toast.isSimple ? ToastSimple : Toast;
  return (
    <ToastContainer isVisible={isVisible} isAtTop={isAtTop} bottomInset={bottomInset}>
      <Content content={content} onClose={() => closeToast(id)} />
    </ToastContainer>
  );
});

/** Stands above the tab bar, a bar for input and the keyboard, or at the top of the screen. */
function ToastContainer({
  isVisible,
  isAtTop,
  bottomInset,
  children,
}: {
  isVisible: boolean;
  isAtTop: boolean;
  bottomInset: DerivedValue<number>;
  children: ReactNode;
}) {
  // Layout animations would hold it, in a browser, where it first stood.
  const presence = useSharedValue(0);
  useEffect(() => presence.set(withTiming(isVisible ? 1 : 0, timing)), [isVisible, presence]);
  const { top } = useSafeAreaInsets();
  const position = useAnimatedStyle(() => ({
    ...(isAtTop ? { top, bottom: 'auto' } : { top: 'auto', bottom: bottomInset.value }),
    opacity: presence.value,
    transform: [{ translateY: HIDDEN_SHIFT * (1 - presence.value) }],
  }));
  return (
    <Animated.View
      testID={TestIdToasts.container}
      pointerEvents="box-none"
      style={[styles.container, position]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    start: DimensionSpace.Medium,
    end: DimensionSpace.Medium,
    marginVertical: DimensionSpace.Small,
    zIndex: 1,
  },
});
