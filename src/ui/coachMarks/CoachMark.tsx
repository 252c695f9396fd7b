import { observer } from 'mobx-react-lite';
import { useCallback, useEffect, useRef, type ComponentType, type ReactNode } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';
import type { CoachMarkId } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { useCoachMarks } from '#/overlays/coachMarks';
import { TestIdCoachMarks } from '../testIds';
import { CoachMarkToolTip, type HorizontalAlign } from './CoachMarkToolTip';
import { useOnSheetPositionChange } from './sheetReactions';

interface CoachMarkProps {
  id: CoachMarkId;
  /** The screen's own condition. Once it turns false, a mark that shows counts as seen. */
  isReadyToShow?: boolean;
  /** Touches beside the target only close the mark. */
  blocksOtherInteractions?: boolean;
  /** Where the bubble starts and ends within the target's parent. */
  horizontalAlign?: HorizontalAlign;
  /** What the bubble says. */
  component: ComponentType;
  /** The target. */
  children: ReactNode;
}

/** Points once, with a bubble, at the element that it wraps. */
export const CoachMark = observer(function CoachMark({
  id,
  isReadyToShow = true,
  blocksOtherInteractions = false,
  horizontalAlign,
  component,
  children,
}: CoachMarkProps) {
  const coachMarks = useCoachMarks();
  const target = useRef<View>(null);
  const mark = coachMarks.visibleCoachMarkWithId(id);
  const isVisible = mark !== undefined;
  const window = useWindowDimensions();

  useEffect(() => {
    if (isReadyToShow) coachMarks.showCoachMark(id, target.current, blocksOtherInteractions);
  }, [coachMarks, id, isReadyToShow, blocksOtherInteractions]);
  useEffect(() => {
    if (!isReadyToShow && isVisible) coachMarks.hideAndSetCoachMarkSeen(id);
  }, [coachMarks, id, isReadyToShow, isVisible]);
  useEffect(() => () => coachMarks.hideCoachMark(id), [coachMarks, id]);

  const measureAgain = useCallback(
    () => coachMarks.recalculateCoachMark(id, target.current),
    [coachMarks, id],
  );
  const setSeen = () => coachMarks.hideAndSetCoachMarkSeen(id);
  useOnSheetPositionChange(measureAgain);

  return (
    <>
      {mark?.blocksOtherInteractions && (
        <Pressable
          testID={TestIdCoachMarks.backdrop}
          accessibilityRole="button"
          accessibilityLabel={__('BUTTON_CLOSE')}
          onPress={setSeen}
          // Large enough to cover the window wherever the target stands.
          style={{
            position: 'absolute',
            zIndex: 1,
            top: -window.height,
            start: -window.width,
            width: 2 * window.width,
            height: 2 * window.height,
          }}
        />
      )}
      <View
        ref={target}
        testID={TestIdCoachMarks.element(id)}
        collapsable={false}
        style={isVisible && { zIndex: 1 }}
        onLayout={measureAgain}
        // A finger and a mouse: each platform reports its own.
        onTouchEnd={setSeen}
        onPointerUp={setSeen}
      >
        {children}
      </View>
      {mark && <CoachMarkToolTip item={mark} horizontalAlign={horizontalAlign} component={component} />}
    </>
  );
});
