/*
 * Shows toasts in two ways. Three samples are rendered straight into the page with fixed content,
 * so they stay in view. The two buttons go through the toast hooks instead and take fresh texts
 * from nextTexts at each press.
 */
import { Icons } from '#/base/icons';
import { useErrorToast, useFeedbackToast } from '#/overlays/showToast';
import { ToastType } from '#/overlays/toastQueue';
import { Button } from '#/ui/controls/Button';
import { Toast, ToastSimple } from '#/ui/toasts/Toast';
import { Section } from './Section';

/**
 * Kept outside the component, so the count runs on across renders and is shared by both buttons.
 */
let triggerCount = 0;

/**
 * A function rather than a constant, because each call must give a new number and time: the first
 * title ends in 0, the next in 1.
 */
const nextTexts = () => ({
  title: `Testing trigger ${triggerCount++}`,
  message: `Triggered at ${Date.now()}`,
});

const doNothing = () => {};

export function DevGuideScreenToasts() {
  const showFeedbackToast = useFeedbackToast();
  const showErrorToast = useErrorToast();
  return (
    <Section>
      <Toast
        onClose={doNothing}
        content={{
          type: ToastType.Feedback,
          title: 'Added to favourites',
          message: 'You will now receive notifications when this user comes online.',
          icon: Icons.Notification,
        }}
      />
      <ToastSimple
        onClose={doNothing}
        content={{
          type: ToastType.Feedback,
          icon: Icons.Friends,
          title: 'A simple toast, no message or CTA',
        }}
      />
      <Toast
        onClose={doNothing}
        content={{
          type: ToastType.Error,
          title: 'Oops!',
          message: 'We couldn’t submit your report. Please try again in a moment.',
          icon: Icons.Warning,
        }}
      />
      <Button
        label="Show Feedback Toast"
        onPress={() => showFeedbackToast({ ...nextTexts(), icon: Icons.Check })}
      />
      <Button label="Show Error Toast" onPress={() => showErrorToast(nextTexts())} />
    </Section>
  );
}
