import { LinearGradient, Stop } from 'react-native-svg';

/** How much is left along a fade: as soft as the edge of a shadow. */
const shares = [1, 0.84, 0.5, 0.16, 0];

interface SoftFadeProps {
  id: string;
  /** Heights in the drawing. */
  start: number;
  end: number;
  color: string;
  /** Comes instead of going. */
  appears?: boolean;
}

/** A gradient for a drawing, of one colour that dissolves downwards. */
export const SoftFade = ({ id, start, end, color, appears = false }: SoftFadeProps) => (
  <LinearGradient id={id} gradientUnits="userSpaceOnUse" x1={0} x2={0} y1={start} y2={end}>
    {shares.map((share, index) => (
      <Stop
        key={share}
        offset={index / (shares.length - 1)}
        stopColor={color}
        stopOpacity={appears ? 1 - share : share}
      />
    ))}
  </LinearGradient>
);
