import {
  BottomSheetModal,
  useBottomSheetTimingConfigs,
  type BottomSheetBackgroundProps,
} from '@gorhom/bottom-sheet';
import { observer } from 'mobx-react-lite';
import { useCallback, useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useCoachMarks } from '#/overlays/coachMarks';
import type { SheetOptions } from '#/overlays/sheetQueue';
import { onBackKey } from '#/platform/backKey';
import { focusArea } from '#/platform/focus';
import { CoreAnimationDuration, standardEasing } from '../theme/scales';
import { BottomSheetBackground } from './BottomSheetBackground';
import { SheetDragHandle } from './SheetDragHandle';

/** A sheet fits its content up to this share of the window's height. */
const LARGEST_SHARE_OF_WINDOW = 0.9;

interface BaseSheetProps {
  /** Called once the sheet is gone, however it was closed. */
  onClose: () => void;
  options: SheetOptions;
  children: ReactNode;
}

/** The frame of every bottom sheet. It slides up when it is mounted. */
export const BaseSheet = observer(function BaseSheet({ onClose, options, children }: BaseSheetProps) {
  const { height } = useWindowDimensions();
  const coachMarks = useCoachMarks();
  const canDrag = !coachMarks.isShowingBlockingCoachMark;
  const sheet = useRef<BottomSheetModal>(null);
  const { sheetBackgroundExtraElement, sheetHandleExtraElement, modalOptions } = options;

  const renderBackground = useCallback(
    ({ style }: BottomSheetBackgroundProps) => (
      <BottomSheetBackground style={style}>{sheetBackgroundExtraElement}</BottomSheetBackground>
    ),
    [sheetBackgroundExtraElement],
  );
  const renderHandle = useCallback(
    () => <SheetDragHandle>{sheetHandleExtraElement}</SheetDragHandle>,
    [sheetHandleExtraElement],
  );
  const animationConfigs = useBottomSheetTimingConfigs({
    duration: CoreAnimationDuration.Rapid,
    easing: standardEasing,
  });

  useEffect(() => {
    const modal = sheet.current;
    modal?.present();
    // It lives in a layer of its own, where it would stay if it went before it had begun to open.
    return () => modal?.dismiss();
  }, []);
  const goBack = useEffectEvent(() => {
    // It points into the sheet, but doesn't slide away with it.
    coachMarks.hideBlockingCoachMarks();
    // A sheet that still waits for its content can't be dismissed by itself.
    onClose();
    return true;
  });
  useEffect(() => onBackKey(() => goBack()), []);

  return (
    <BottomSheetModal
      ref={sheet}
      accessible={false}
      // Otherwise every sheet is told as a slider with an English name.
      accessibilityLabel={null}
      accessibilityRole={null}
      containerComponent={SheetArea}
      enableDynamicSizing
      maxDynamicContentSize={height * LARGEST_SHARE_OF_WINDOW}
      handleComponent={renderHandle}
      backgroundComponent={renderBackground}
      enableOverDrag={canDrag}
      enablePanDownToClose={canDrag}
      bottomInset={0}
      animationConfigs={animationConfigs}
      {...modalOptions}
      onDismiss={onClose}
    >
      {children}
    </BottomSheetModal>
  );
});

/** Takes the keyboard's focus from the screen behind. */
function SheetArea({ children }: { children?: ReactNode }) {
  return (
    <View
      ref={focusArea}
      role="dialog"
      tabIndex={-1}
      accessible={false}
      pointerEvents="box-none"
      style={styles.area}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { ...StyleSheet.absoluteFill, outlineStyle: 'solid', outlineWidth: 0 },
});
