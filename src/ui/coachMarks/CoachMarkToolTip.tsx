import { observer } from 'mobx-react-lite';
import { useLayoutEffect, useRef, useState, type ComponentType } from 'react';
import { StyleSheet, useWindowDimensions, View, type DimensionValue } from 'react-native';
import Animated from 'react-native-reanimated';
import { isRTL } from '#/i18n/translate';
import type { VisibleCoachMark } from '#/overlays/coachMarks';
import { useContentAwareBottomInset } from '../navigation/bottomInsets';
import { TestIdCoachMarks } from '../testIds';
import { CoreColor } from '../theme/colors';
import { DimensionSpace } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { COACH_MARK_TOOLTIP_ARROW_SIZE, CoachMarkArrow } from './CoachMarkArrow';
import { exitAnimations, Placement, useEnterAnimations } from './toolTipAnimations';

/** How far the arrow stands out of the bubble. */
const ARROW_REACH = 13;
const ROOM_FOR_ARROW = 19;

export interface HorizontalAlign {
  start: DimensionValue;
  end: DimensionValue;
}

interface CoachMarkToolTipProps {
  item: VisibleCoachMark;
  horizontalAlign?: HorizontalAlign;
  component: ComponentType;
}

interface Position {
  placement: Placement;
  /** From the bubble's start edge. */
  arrowStart: number;
}

export const CoachMarkToolTip = observer(function CoachMarkToolTip({
  item,
  horizontalAlign = { start: 0, end: 0 },
  component: Content,
}: CoachMarkToolTipProps) {
  const { styles, theme } = useThemeStyles(createStyles);
  const container = useRef<View>(null);
  const { height: windowHeight } = useWindowDimensions();
  const bottomInset = useContentAwareBottomInset();
  const [position, setPosition] = useState<Position>();
  const { id, x, y, width, height } = item;

  useLayoutEffect(() => {
    container.current?.measureInWindow((bubbleX, _bubbleY, bubbleWidth, bubbleHeight) => {
      const targetCenter = x + width / 2;
      const fromStart = isRTL() ? bubbleX + bubbleWidth - targetCenter : targetCenter - bubbleX;
      const fitsBelow = y + height + bubbleHeight <= windowHeight - bottomInset;
      setPosition({
        placement: fitsBelow ? Placement.Below : Placement.Above,
        arrowStart: fromStart - COACH_MARK_TOOLTIP_ARROW_SIZE / 2,
      });
    });
  }, [x, y, width, height, windowHeight, bottomInset]);

  const { containerEnterStyle, contentEnterStyle } = useEnterAnimations(position?.placement);
  const isAbove = position?.placement === Placement.Above;
  const exiting = exitAnimations[position?.placement ?? Placement.Below];

  return (
    <Animated.View
      ref={container}
      testID={TestIdCoachMarks.tooltip(id)}
      style={[
        styles.container,
        containerEnterStyle,
        horizontalAlign,
        position && (isAbove ? { bottom: '100%' } : { top: '100%' }),
      ]}
    >
      <Animated.View exiting={exiting.container}>
        <View
          testID={TestIdCoachMarks.tooltipArrow}
          pointerEvents="none"
          style={[
            styles.arrow,
            { start: position?.arrowStart },
            isAbove ? { bottom: -ARROW_REACH, transform: [{ rotate: '180deg' }] } : { top: -ARROW_REACH },
          ]}
        >
          <CoachMarkArrow color={theme.coreColors[CoreColor.CoachMarkToolTipBackground]} />
        </View>
        <Animated.View exiting={exiting.content}>
          <Animated.View style={[styles.content, contentEnterStyle]}>
            <Content />
          </Animated.View>
        </Animated.View>
      </Animated.View>
    </Animated.View>
  );
});

const createStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    container: { position: 'absolute', paddingVertical: ROOM_FOR_ARROW, zIndex: 1 },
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
