/** Edge lengths of icons, in points. */
export enum IconSize {
  Gigantic = 80,
  Max = 64,
  Macro = 48,
  Largest = 40,
  Larger = 32,
  Large = 24,
  MediumLarge = 20,
  Medium = 16,
  Small = 14,
  Smaller = 12,
  Smallest = 8,
}
