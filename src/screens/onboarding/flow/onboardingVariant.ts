/*
 * Decides which onboarding pages a user sees and in what order. The assignment of the m_ftue
 * experiment is turned into a variant name, and that name is the key under which onboardingPages
 * holds the order.
 */
import { ScreenName } from '#/base/routeNames';
import { Experiments, ExperimentStatus, ExperimentVariations } from '#/data/experiments/experimentResults';
import { experimentsState } from '#/data/experiments/experimentsState';
import type { Tolva } from '#/state';

/**
 * These values are compared with the assigned name and also returned as keys of onboardingPages,
 * so they must equal the keys there.
 */
const { AlternativeOrder, AlternativeShortOrder } = ExperimentVariations[Experiments.m_ftue];

export type OnboardingVariant = 'control' | keyof (typeof ExperimentVariations)[Experiments.m_ftue];

const { OnboardingWelcome, OnboardingFriendUpdates, OnboardingEnableNotifications } = ScreenName;

export type OnboardingPage =
  | ScreenName.OnboardingWelcome
  | ScreenName.OnboardingFriendUpdates
  | ScreenName.OnboardingEnableNotifications;

/** The pages of each variant in their order. The last one asks to allow notifications. */
export const onboardingPages: Readonly<Record<OnboardingVariant, readonly OnboardingPage[]>> = {
  control: [OnboardingWelcome, OnboardingFriendUpdates, OnboardingEnableNotifications],
  AlternativeOrder: [OnboardingWelcome, OnboardingEnableNotifications, OnboardingFriendUpdates],
  AlternativeShortOrder: [OnboardingFriendUpdates, OnboardingEnableNotifications],
};

/** The flow shows only once the assignment is known. */
export function getOnboardingVariant(tolva: Tolva): OnboardingVariant {
  const assignment = tolva.get(experimentsState).get(Experiments.m_ftue).data;
  // Narrows the assigned name to a variant that has pages here; any other name, or no assignment,
  // gives undefined.
  const variant = [AlternativeOrder, AlternativeShortOrder].find((name) => name === assignment?.variantName);
  // Both conditions must hold: AlternativeOrder in an experiment that is not ongoing still gives
  // the control order.
  return assignment?.experimentStatus === ExperimentStatus.OnGoing && variant ? variant : 'control';
}
