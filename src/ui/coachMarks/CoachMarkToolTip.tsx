/*
 * Places a coach mark's bubble and arrow next to the target, in two rounds of measuring. First the
 * layer, the target's parent and the target are measured, and until that is done nothing is drawn.
 * Then the bubble is laid out, and its size decides whether it goes below or above, where the
 * arrow stands and which animation plays. A new item starts the measuring again, while a press on
 * the shield marks the coach mark as seen.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState, type ComponentType, type RefObject } from 'react';
import {
  StyleSheet,
  useWindowDimensions,
  View,
  type DimensionValue,
  type LayoutRectangle,
} from 'react-native';
import Animated from 'react-native-reanimated';
import { useCoachMarks, type VisibleCoachMark } from '#/overlays/coachMarks';
import { useContentAwareBottomInset } from '../navigation/bottomInsets';
import { TestIdCoachMarks } from '../testIds';
import { CoreColor } from '../theme/colors';
import { DimensionSpace } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { COACH_MARK_TOOLTIP_ARROW_SIZE, CoachMarkArrow } from './CoachMarkArrow';
import { measureFrame, startWithin, type Frame } from './frames';
import { exitAnimations, Placement, useEnterAnimations } from './toolTipAnimations';
import { TouchShield } from './TouchShield';

/** How far the arrow stands out of the bubble. */
const ARROW_REACH = 13;
/**
 * Padding above and below the bubble, on the side of the target as well as on the far one. The
 * arrow's box reaches 13 into these 19, which leaves 6 towards the target.
 */
const ROOM_FOR_ARROW = 19;

export interface HorizontalAlign {
  start: DimensionValue;
  end: DimensionValue;
}
/**
 * Kept outside the component, so that the default is the same object on each render.
 */
const fullWidth: HorizontalAlign = { start: 0, end: 0 };

interface CoachMarkToolTipProps {
  /**
   * A new object here makes the frames be measured again, even when its id is unchanged.
   */
  item: VisibleCoachMark;
  /** What the mark is drawn in. */
  layer: RefObject<View | null>;
  /** As wide as the target's parent. */
  parent: RefObject<View | null>;
  target: RefObject<View | null>;
  horizontalAlign?: HorizontalAlign;
  component: ComponentType;
}

/** The bubble of one coach mark, and what keeps touches off the rest. */
export const CoachMarkToolTip = observer(function CoachMarkToolTip({
  item,
  layer: layerView,
  parent: parentView,
  target: targetView,
  horizontalAlign = fullWidth,
  component: Content,
}: CoachMarkToolTipProps) {
  const { styles, theme } = useThemeStyles(createStyles);
  const coachMarks = useCoachMarks();
  const windowHeight = useWindowDimensions().height;
  const bottomInset = useContentAwareBottomInset();
  // Set in one go, so that positions from different moments are never mixed.
  const [frames, setFrames] = useState<{ layer: Frame; parent: Frame; target: Frame }>();
  // Relative to the anchor view, not to the window. Its height includes the room for the arrow on
  // both sides.
  const [bubble, setBubble] = useState<LayoutRectangle>();

  useEffect(() => {
    let isCurrent = true;
    if (layerView.current && parentView.current && targetView.current) {
      // Together: the screen may still be sliding in.
      void Promise.all([layerView.current, parentView.current, targetView.current].map(measureFrame)).then(
        ([layer, parent, target]) => {
          // If one of the three is lacking, the former frames stay in use.
          if (isCurrent && layer && parent && target) setFrames({ layer, parent, target });
        },
      );
    }
    // A measurement that ends after the item has changed or the tooltip has gone is dropped, so an
    // older result can't overwrite a newer one.
    return () => {
      isCurrent = false;
    };
  }, [item, layerView, parentView, targetView]);

  // The bubble goes above only when it wouldn't fit below. With a target at 600 that is 40 high
  // and a bubble of 120, the lower edge is 760; a window of 800 with an inset of 50 ends at 750,
  // so it moves above. A bubble of 110 ends exactly at 750 and stays below. Before the bubble is
  // measured this is undefined, and it is laid out below.
  const isAbove = bubble && item.y + item.height + bubble.height > windowHeight - bottomInset;
  const placement = bubble && (isAbove ? Placement.Above : Placement.Below);
  const { containerEnterStyle, contentEnterStyle } = useEnterAnimations(placement);
  const exiting = exitAnimations[placement ?? Placement.Below];
  // Must stay after the last hook, since hooks have to run in the same order on each render.
  if (!frames) return null;

  const { layer, parent, target } = frames;
  // Adding the parent's x brings the bubble into the same coordinates as the target.
  const bubbleFrame = bubble && { ...bubble, x: parent.x + bubble.x };
  // A frame without width has its start and end at the same point, so the centre comes out right
  // in both reading directions.
  const targetCenter = { ...target, x: target.x + target.width / 2, width: 0 };
  // From left to right, a target at x 100 that is 40 wide has its centre at 120. With the bubble
  // at x 20 that is 100 from its edge, and taking off half of the arrow's 28 puts the arrow at 86.
  const arrowStart =
    bubbleFrame && startWithin(bubbleFrame, targetCenter) - COACH_MARK_TOOLTIP_ARROW_SIZE / 2;
  // The anchor is as wide as the target's parent and as high as the target. That lets '100%' put
  // the bubble right below or above the target, and lets percentages in horizontalAlign refer to
  // the parent's width. It takes no touches itself, so the target under it can still be pressed.
  return (
    <>
      {item.blocksOtherInteractions && (
        <TouchShield
          layer={layer}
          target={target}
          onPress={() => coachMarks.hideAndSetCoachMarkSeen(item.id)}
        />
      )}
      <View
        pointerEvents="box-none"
        style={[
          styles.anchor,
          {
            start: startWithin(layer, parent),
            width: parent.width,
            top: target.y - layer.y,
            height: target.height,
          },
        ]}
      >
        <Animated.View
          testID={TestIdCoachMarks.tooltip(item.id)}
          onLayout={({ nativeEvent }) => setBubble(nativeEvent.layout)}
          exiting={exiting.container}
          style={[
            styles.container,
            horizontalAlign,
            isAbove ? { bottom: '100%' } : { top: '100%' },
            containerEnterStyle,
          ]}
        >
          <View>
            <View
              testID={TestIdCoachMarks.tooltipArrow}
              pointerEvents="none"
              style={[
                styles.arrow,
                { start: arrowStart },
                isAbove ? { bottom: -ARROW_REACH, transform: [{ rotate: '180deg' }] } : { top: -ARROW_REACH },
              ]}
            >
              <CoachMarkArrow color={theme.coreColors[CoreColor.CoachMarkToolTipBackground]} />
            </View>
            <Animated.View exiting={exiting.content} style={[styles.content, contentEnterStyle]}>
              <Content />
            </Animated.View>
          </View>
        </Animated.View>
      </View>
    </>
  );
});

/**
 * The arrow comes before the content in the tree and would be painted under it; zIndex lifts it
 * over the bubble's border.
 */
const createStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    anchor: { position: 'absolute' },
    container: { position: 'absolute', paddingVertical: ROOM_FOR_ARROW },
    arrow: { position: 'absolute', zIndex: 1 },
    content: {
      backgroundColor: coreColors[CoreColor.CoachMarkToolTipBackground],
      borderColor: coreColors[CoreColor.CoachMarkToolTipBorder],
      borderWidth: 1,
      borderRadius: DimensionSpace.Smaller,
      paddingVertical: DimensionSpace.Small,
      paddingHorizontal: DimensionSpace.Medium,
    },
  });
