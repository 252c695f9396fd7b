/*
 * Builds the labels and actions of the buttons on an onboarding page. The page's place in the
 * order of the user's variant decides: with a page after it there is one button that navigates
 * there, without one there are two that end the flow, both reported to telemetry.
 */
import { useNavigation } from '@react-navigation/native';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { usePushNotificationState } from '#/push/PushNotificationState';
import { useTolva } from '#/state';
import { withTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { useOnboardingState } from '../OnboardingState';
import { getOnboardingVariant, onboardingPages, type OnboardingPage } from './onboardingVariant';

interface Cta {
  label: string;
  onPress: () => void;
}

/** The buttons of a page: on to the next one or, on the last, the choice that ends the flow. */
export function useOnboardingScreenCtas(page: OnboardingPage): { primaryCTA: Cta; secondaryCTA?: Cta } {
  const { navigate } = useNavigation<{ navigate: (page: OnboardingPage) => void }>();
  const push = usePushNotificationState();
  const onboarding = useOnboardingState();
  const client = useVeskClient();
  const pages = onboardingPages[getOnboardingVariant(useTolva())];
  // Undefined on the last page: in the control order the notifications page has index 2, and
  // pages[3] does not exist. A page that is not in the variant has index -1 and so leads to the
  // first page.
  const next = pages[pages.indexOf(page) + 1];

  if (next) {
    const label = __(
      page === ScreenName.OnboardingWelcome
        ? 'TOVAK-MOBILE_FTUE_WELCOME-BUTTON-CTA'
        : 'TOVAK-MOBILE_FTUE_FRIEND-UPDATES-BUTTON-CTA',
    );
    return { primaryCTA: { label, onPress: () => navigate(next) } };
  }
  const complete = () => onboarding.completeOnboardingFlow();
  // Wraps a button's action so that a press is reported with the chosen option under the page's
  // telemetry id.
  const reported = (option: string, onPress: () => void) =>
    withTelemetryMessage(client, onPress, {
      pg_id: screenNameTelemetry[page],
      destination_name: 'ftue_step_notice',
      msg_id: 'ftue_step_notice',
      option,
    });
  // Enabling hands complete to the permission request as its callback, while dismissing completes
  // the flow directly and asks for nothing.
  return {
    primaryCTA: {
      label: __('TOVAK-MOBILE_FTUE-FAVE-FRIENDS-BUTTON-CTA'),
      onPress: reported('enable', () => void push.requestNotificationPermission(undefined, complete)),
    },
    secondaryCTA: {
      label: __('TOVAK-MOBILE_FTUE-FAVE-FRIENDS-BUTTON-LATER'),
      onPress: reported('dismiss', complete),
    },
  };
}
