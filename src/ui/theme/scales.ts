import { Easing } from 'react-native-reanimated';

/** Spacing, gaps and small fixed sizes, in points. */
export enum DimensionSpace {
  None = 0,
  Micro = 2,
  Smallest = 4,
  Smaller = 8,
  Small = 12,
  Medium = 16,
  MediumLarge = 20,
  Large = 24,
  Larger = 32,
  Largest = 40,
  Macro = 48,
  Max = 64,
}

/** Corner radii. The names don't line up with those of the spacing scale. */
export enum CoreBorderRadius {
  Gigantic = 48,
  EvenLarger = 24,
  Larger = 16,
  Large = 12,
  Medium = 8,
  Small = 6,
  Smaller = 4,
}

/** Animation durations in milliseconds. */
export enum CoreAnimationDuration {
  Fastest = 120,
  Rapid = 200,
  Fast = 250,
  Medium = 500,
  Slow = 1000,
}

/** The kit's one easing curve for animations with a fixed duration. */
export const standardEasing = Easing.bezier(0.48, 0, 0.24, 1);

/** Text steps, `Size1` the largest. Body text and headlines each have their own sizes for them. */
export enum TextSize {
  Size1 = 'Size1',
  Size2 = 'Size2',
  Size3 = 'Size3',
  Size4 = 'Size4',
}

export enum CoreFont {
  Regular = 'Figtree-Regular',
  SemiBold = 'Figtree-SemiBold',
}
