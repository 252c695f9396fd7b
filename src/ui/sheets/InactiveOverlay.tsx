/*
 * Lays a half-transparent black layer over its parent while a blocking coach mark is showing,
 * fading it in and out; touches pass through it to what lies beneath.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useCoachMarks } from '#/overlays/coachMarks';
import { TestIdSheets } from '../testIds';
import { CoreAnimationDuration } from '../theme/scales';

/** Dims its parent while a coach mark waits for an answer. */
export const InactiveOverlay = observer(function InactiveOverlay() {
  if (!useCoachMarks().isShowingBlockingCoachMark) return null;
  // The hook's answer decides whether this view is mounted: mounting starts the entering fade, and
  // the null above starts the exiting one.
  return (
    <Animated.View
      testID={TestIdSheets.inactiveOverlay}
      pointerEvents="none"
      entering={FadeIn.duration(CoreAnimationDuration.Fast)}
      exiting={FadeOut.duration(CoreAnimationDuration.Fast)}
      style={styles.overlay}
    />
  );
});

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.5)' },
});
