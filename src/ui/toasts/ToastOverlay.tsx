import { observer } from 'mobx-react-lite';
import { useEffect, useState, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  type DerivedValue,
  Keyframe,
  LinearTransition,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { currentToastState, useToast, type ToastQueueEntry } from '#/overlays/toastQueue';
import { useTolvaGet } from '#/state';
import { useContentAndKeyboardAwareBottomInset } from '../navigation/bottomInsets';
import { TestIdToasts } from '../testIds';
import { CoreAnimationDuration, DimensionSpace, standardEasing } from '../theme/scales';
import { Toast, ToastSimple } from './Toast';

const HIDDEN_SHIFT = 10;

const enter = new Keyframe({
  from: { opacity: 0, transform: [{ translateY: HIDDEN_SHIFT }] },
  to: { opacity: 1, transform: [{ translateY: 0 }], easing: standardEasing },
}).duration(CoreAnimationDuration.Fast);

const leave = new Keyframe({
  from: { opacity: 1, transform: [{ translateY: 0 }] },
  to: { opacity: 0, transform: [{ translateY: HIDDEN_SHIFT }], easing: standardEasing },
}).duration(CoreAnimationDuration.Fast);

/** Draws the oldest toast above everything but dialogs. */
export const ToastOverlay = observer(function ToastOverlay() {
  const toast = useTolvaGet(currentToastState);
  // Followed also while there is no toast: a keyboard tells its height only when it moves.
  const bottomInset = useContentAndKeyboardAwareBottomInset();
  return toast ? <ToastPresenter key={toast.id} toast={toast} bottomInset={bottomInset} /> : null;
});

/** Shows a toast for its time. The next one comes when it has left. */
function ToastPresenter({
  toast,
  bottomInset,
}: {
  toast: ToastQueueEntry;
  bottomInset: DerivedValue<number>;
}) {
  const { closeToast } = useToast();
  const [isVisible, setVisible] = useState(true);
  const { id, timeoutMs, content } = toast;

  useEffect(() => {
    const hiding = setTimeout(() => setVisible(false), timeoutMs);
    // By the clock: an exit animation can be cut short, and then never reports its end.
    const closing = setTimeout(() => closeToast(id), timeoutMs + CoreAnimationDuration.Fast);
    return () => {
      clearTimeout(hiding);
      clearTimeout(closing);
    };
  }, [closeToast, id, timeoutMs]);

  if (!isVisible) return null;
  const Content = toast.isSimple ? ToastSimple : Toast;
  return (
    <ToastContainer bottomInset={bottomInset}>
      <Content content={content} onClose={() => closeToast(id)} />
    </ToastContainer>
  );
}

/** Stands above the tab bar, a bar for input and the keyboard. */
function ToastContainer({
  bottomInset,
  children,
}: {
  bottomInset: DerivedValue<number>;
  children: ReactNode;
}) {
  const position = useAnimatedStyle(() => ({ bottom: bottomInset.value }));
  return (
    <Animated.View
      testID={TestIdToasts.container}
      pointerEvents="box-none"
      entering={enter}
      exiting={leave}
      layout={LinearTransition.easing(standardEasing)}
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
    marginBottom: DimensionSpace.Small,
    zIndex: 1,
  },
});
