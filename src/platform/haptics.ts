/*
 * Maps the app's own names for haptic effects to calls of the Expo library. Callers fire an effect
 * and go on: they get no promise and learn of no failure.
 */
import { ImpactFeedbackStyle, impactAsync, notificationAsync, NotificationFeedbackType } from 'expo-haptics';

export enum HapticFeedbackType {
  None = 'none',
  ImpactLight = 'impactLight',
  ImpactMedium = 'impactMedium',
  ImpactHeavy = 'impactHeavy',
  Rigid = 'rigid',
  Soft = 'soft',
  NotificationSuccess = 'notificationSuccess',
  NotificationWarning = 'notificationWarning',
  NotificationError = 'notificationError',
}

/**
 * Keyed by the enum's values; the Record type makes a new member without an entry here a compile
 * error.
 */
const effects: Readonly<Record<HapticFeedbackType, () => Promise<void>>> = {
  none: () => Promise.resolve(),
  impactLight: () => impactAsync(ImpactFeedbackStyle.Light),
  impactMedium: () => impactAsync(ImpactFeedbackStyle.Medium),
  impactHeavy: () => impactAsync(ImpactFeedbackStyle.Heavy),
  rigid: () => impactAsync(ImpactFeedbackStyle.Rigid),
  soft: () => impactAsync(ImpactFeedbackStyle.Soft),
  notificationSuccess: () => notificationAsync(NotificationFeedbackType.Success),
  notificationWarning: () => notificationAsync(NotificationFeedbackType.Warning),
  notificationError: () => notificationAsync(NotificationFeedbackType.Error),
};

/** Plays an effect where the device has them; a device without stays still. */
export function triggerHaptic(type: HapticFeedbackType): void {
  // None needs no special case, as its entry resolves at once. The catch keeps a rejected call
  // from surfacing as an unhandled rejection.
  effects[type]().catch(() => undefined);
}
