import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';

export enum ButtonSize {
  Large = 'large',
  Medium = 'medium',
  Small = 'small',
  FitToContent = 'fit-to-content',
}

export enum ButtonVariant {
  Primary = 'primary',
  Secondary = 'secondary',
  Tertiary = 'tertiary',
  Ghost = 'ghost',
  Fab = 'fab',
}

export const DEFAULT_HAPTIC_TYPE = HapticFeedbackType.None;

/** A press handler that first plays an effect; without a handler there is nothing to feel. */
export function withHapticFeedback<Args extends unknown[], Result>(
  handler: ((...args: Args) => Result) | undefined,
  type: HapticFeedbackType = DEFAULT_HAPTIC_TYPE,
): (...args: Args) => Result | undefined {
  return (...args) => {
    if (!handler) return undefined;
    if (type !== HapticFeedbackType.None) triggerHaptic(type);
    return handler(...args);
  };
}
