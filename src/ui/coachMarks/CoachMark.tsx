import { observer } from 'mobx-react-lite';
import { useCallback, useContext, useEffect, useRef, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CoachMarkId } from '#/device/AppConfigState';
import { useCoachMarks } from '#/overlays/coachMarks';
import { useAfterPress } from '#/platform/afterPress';
import { TestIdCoachMarks } from '../testIds';
import { CoachMarkLayerContext } from './CoachMarkLayer';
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
  const layer = useContext(CoachMarkLayerContext);
  const parent = useRef<View>(null);
  const target = useRef<View>(null);
  const mark = coachMarks.visibleCoachMarkWithId(id);
  const isVisible = mark !== undefined;

  useEffect(() => {
    if (isReadyToShow) coachMarks.showCoachMark(id, target.current, blocksOtherInteractions);
  }, [coachMarks, id, isReadyToShow, blocksOtherInteractions]);
  useEffect(() => {
    if (!isReadyToShow && isVisible) coachMarks.hideAndSetCoachMarkSeen(id);
  }, [coachMarks, id, isReadyToShow, isVisible]);
  useEffect(() => () => coachMarks.hideCoachMark(id), [coachMarks, id]);

  useEffect(() => {
    if (!layer || !mark) return;
    layer.draw(
      id,
      <CoachMarkToolTip
        item={mark}
        layer={layer.view}
        parent={parent}
        target={target}
        horizontalAlign={horizontalAlign}
        component={component}
      />,
    );
  }, [layer, id, mark, horizontalAlign, component]);
  useEffect(() => {
    if (isVisible) return () => layer?.draw(id, null);
  }, [layer, id, isVisible]);

  const measureAgain = useCallback(
    () => coachMarks.recalculateCoachMark(id, target.current),
    [coachMarks, id],
  );
  useOnSheetPositionChange(measureAgain);
  // What is pressed may ask whether the mark is there.
  const afterPress = useAfterPress(target, () => coachMarks.hideAndSetCoachMarkSeen(id));

  return (
    <>
      <View ref={parent} collapsable={false} pointerEvents="none" style={styles.parentWidth} />
      <View
        ref={target}
        testID={TestIdCoachMarks.element(id)}
        collapsable={false}
        onLayout={measureAgain}
        {...afterPress}
      >
        {children}
      </View>
    </>
  );
});

const styles = StyleSheet.create({ parentWidth: { position: 'absolute', start: 0, end: 0 } });
