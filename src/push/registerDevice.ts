/*
 * Registers the device for push notifications through the bindings and resets the number on the
 * app's icon. `registerDevice` first sees to it that a notification service exists, then
 * registers, and clears the badge whichever way that went. Failed calls to the bindings end up in
 * the logs, so a caller learns no more than a boolean.
 */
import { LOG_DEV, LogStyles } from '#/base/logging';
import { toError } from '#/base/toError';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { isUsingDevservice } from '#/device/environment';
import { operatingSystem } from '#/platform/operatingSystem';
import type { Tolva } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import { metricClientState } from '#/telemetry/metricClientState';

const logPush = (tolva: Tolva, message: string) =>
  tolva.getUntracked(devLogState).addLog({ type: DevLogType.Push, message });

const notificationsOf = (tolva: Tolva) => tolva.getUntracked(tovakBindingsState).Notifications;

/** Has the player's notifications sent to this device, and tells whether that worked. Never rejects. */
export async function registerDevice(tolva: Tolva): Promise<boolean> {
  // Counts as success although nothing was registered, and returns before the badge is cleared.
  if (isUsingDevservice(tolva)) {
    logPush(tolva, 'Skipping registration, devservice: true');
    return true;
  }
  const notifications = notificationsOf(tolva);
  // Anything can be thrown, so the reason goes through `toError` before its name and message are
  // read.
  const reportFailure = (value: string, reason: unknown, title: string) => {
    const { message, name } = toError(reason);
    tolva.getUntracked(metricClientState).addEvent({ eventType: 'tovak_mobile_push_error', value, message });
    LOG_DEV(title, undefined, LogStyles.notifications);
    logPush(tolva, `${title} ${message} - ${name}.`);
  };
  // A failure in this step doesn't end the function: registering is still tried, and its outcome
  // alone decides the result. No answer about the service counts as not created.
  try {
    if (!notifications.isNotificationServiceCreated({})?.isCreated) {
      await notifications.createNotificationService({});
    }
  } catch (error) {
    reportFailure('notification_service', error, 'Failed to create notification service.');
  }
  let isRegistered = false;
  try {
    const answer = await notifications.registerDevice({});
    isRegistered = true;
    LOG_DEV('Registered to push notifications.', answer, LogStyles.notifications);
    logPush(tolva, 'Registered successfully.');
  } catch (error) {
    reportFailure('register_device', error, 'Could not register to push.');
  }
  // The result is settled by now; a badge that can't be cleared is logged and doesn't change it.
  await clearBadgeCount(tolva);
  return isRegistered;
}

/** Only iOS leaves a number on the app's icon. */
export async function clearBadgeCount(tolva: Tolva): Promise<void> {
  if (operatingSystem !== 'ios') return;
  const notifications = notificationsOf(tolva);
  try {
    // Without a service the number is left as it is, and nothing is logged.
    if (!notifications.isNotificationServiceCreated({})?.isCreated) return;
    await notifications.setBadgeCount({ badgeCount: 0 });
    logPush(tolva, 'Cleared badge count');
  } catch (error) {
    const { message, name } = toError(error);
    LOG_DEV('Failed clearing badge count.', undefined, LogStyles.notifications);
    logPush(tolva, `Error when clearing badge count - ${message} - ${name}.`);
  }
}
