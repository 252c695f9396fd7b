import Svg, { Path, Rect } from 'react-native-svg';

export const COACH_MARK_TOOLTIP_ARROW_SIZE = 28;

/** Points up. Its lower part lies over the bubble's border, so that the two read as one shape. */
export function CoachMarkArrow({ color }: { color: string }) {
  return (
    <Svg width={COACH_MARK_TOOLTIP_ARROW_SIZE} height={COACH_MARK_TOOLTIP_ARROW_SIZE} viewBox="0 0 28 28">
      <Path d="M12.27 3A2 2 0 0 1 15.73 3L24.39 18A2 2 0 0 1 22.66 21H5.34A2 2 0 0 1 3.61 18Z" fill={color} />
      <Path
        d="M12.7 3.25A1.5 1.5 0 0 1 15.3 3.25L23.96 18.25A1.5 1.5 0 0 1 22.66 20.5H5.34A1.5 1.5 0 0 1 4.04 18.25Z"
        fill="none"
        stroke="#ffffff"
        strokeOpacity={0.1}
      />
      <Rect x={2} y={14} width={28} height={28 / 3} fill={color} />
    </Svg>
  );
}
