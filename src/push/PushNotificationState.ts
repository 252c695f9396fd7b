import { action, computed, makeObservable, observableRef, reaction, runInAction } from 'mobx';
import { Disposable } from '#/base/Disposable';
import { errorHandler } from '#/base/errorHandler';
import { LOG_DEV, LogStyles, WARN_INTERNAL } from '#/base/logging';
import type { ReceivedNotification } from '#/bridge/services';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { userFragmentStoreState } from '#/data/user/userState';
import { appStateObserverState } from '#/device/AppStateObserver';
import { StorageSimpleKey, storageState } from '#/device/StorageState';
import {
  checkPushPermission,
  openSystemSettings,
  type PushPermission,
  requestPushPermission,
} from '#/platform/pushPermission';
import { signInState, type Tolva, tolvaComputed, tolvaSingleton } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import { type TelemetryMessage, triggerTelemetryMessage } from '#/telemetry/messages';
import { metricClientState } from '#/telemetry/metricClientState';
import { getVeskClient } from '#/telemetry/veskClientState';
import { openNotification } from './openNotification';
import { clearBadgeCount, registerDevice } from './registerDevice';

/** When the person was last asked to allow notifications, by the system or by the app's own reminder. */
export interface PushReminderState {
  lastDateMs: number;
  dismissedCount: number;
  /** The system has asked; it does so only once. */
  popupShown: boolean;
}

export const DEFAULT_REMINDER_STATE: PushReminderState = {
  lastDateMs: 0,
  dismissedCount: 0,
  popupShown: false,
};
const REMINDER_KEY = StorageSimpleKey.NOTIFICATION_PERMISSION_REMINDER_KEY;
const COOL_DOWN_MS = 14 * 24 * 60 * 60 * 1000;
const MOST_DISMISSALS = 2;

/** Whether notifications may be shown, and where a tapped one leads as soon as the app can go there. */
export class PushNotificationState extends Disposable {
  /** Nothing until the first check for the current user has answered. */
  permissionStatus?: PushPermission = undefined;
  reminderState?: PushReminderState = undefined;
  /** The player whose card the Friends tab opens next. */
  showPlayerInfoOnStartup?: string = undefined;
  /** Of this device, for the current user; nothing once it has failed, so that the next check tries again. */
  registration?: Promise<void> = undefined;
  private isNavigationReady = false;
  private tappedNotification?: ReceivedNotification = undefined;
  private activeState: 'fully_closed' | 'in_background' = 'fully_closed';

  constructor(private readonly tolva: Tolva) {
    super();
    makeObservable<this, 'isNavigationReady' | 'tappedNotification'>(this, {
      permissionStatus: observableRef,
      reminderState: observableRef,
      showPlayerInfoOnStartup: observableRef,
      isNavigationReady: observableRef,
      tappedNotification: observableRef,
      hasPushNotificationsEnabled: computed,
      updatePermissionStatus: action,
      setShowPlayerInfoOnStartup: action,
      setNavigationReady: action,
    });
    tolva
      .getUntracked(storageState)
      .getItem(REMINDER_KEY, DEFAULT_REMINDER_STATE)
      .then((record) => runInAction(() => (this.reminderState = record)))
      .catch(() => this.log('The reminder could not be read'));
    this.addDisposer(tolva.getUntracked(appStateObserverState).onResume.subscribe(() => this.resume()));
    this.addDisposer(
      tolva
        .getUntracked(tovakBindingsState)
        .Notifications.notificationReceived.subscribe((event) => this.receive(event)),
    );
    this.addDisposer(
      tolva.getUntracked(signInState).onEnd(() =>
        runInAction(() => {
          this.permissionStatus = undefined;
          this.registration = undefined;
          this.tappedNotification = undefined;
          this.showPlayerInfoOnStartup = undefined;
        }),
      ),
    );
    this.addDisposer(
      reaction(
        () => (this.isNavigationReady && this.isLoggedIn ? this.tappedNotification : undefined),
        (event) => event && this.open(event),
        { fireImmediately: true },
      ),
    );
  }

  get hasPushNotificationsEnabled(): boolean {
    return this.permissionStatus === 'granted';
  }

  /** Not computed: it also depends on the time. */
  get isReminderVisible(): boolean {
    if (this.permissionStatus === undefined || this.hasPushNotificationsEnabled || !this.reminderState) {
      return false;
    }
    const { dismissedCount, popupShown, lastDateMs } = this.reminderState;
    if (dismissedCount === 0 && !popupShown) return true;
    return lastDateMs + COOL_DOWN_MS < Date.now() && dismissedCount < MOST_DISMISSALS;
  }

  /** Called for each user who has signed in. */
  init(): void {
    void this.checkNotificationPermissions();
  }

  async checkNotificationPermissions(): Promise<void> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    let status: PushPermission | undefined;
    try {
      status = await checkPushPermission();
      this.log(`Push status: ${status}`);
    } catch (error) {
      this.log(`Push status error: ${String(error)}`);
      // The first screen waits for an answer; later failures leave the one that is known.
      status = this.permissionStatus ?? 'denied';
    }
    if (isCurrent()) this.updatePermissionStatus(status);
  }

  updatePermissionStatus(next: PushPermission): void {
    const previous = this.permissionStatus;
    const isGranted = next === 'granted';
    const wasGranted = previous === 'granted';
    this.permissionStatus = next;
    if (isGranted) this.registration ??= this.register();
    else this.registration = undefined;
    if (previous !== undefined && isGranted !== wasGranted) {
      getVeskClient(this.tolva).triggerSettings({
        status: 'update',
        settings: [{ name: 'push_notifications', value: String(isGranted) }],
        type: 'player_profile',
      });
    }
  }

  /**
   * Calls back when the person has answered, or was sent to the system settings since they answered before. A phone
   * that can't ask counts as a no.
   */
  async requestNotificationPermission(message?: TelemetryMessage, onAnswer?: () => void): Promise<void> {
    if (message) triggerTelemetryMessage(getVeskClient(this.tolva), message);
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    if (this.reminderState?.popupShown) {
      openSystemSettings().catch((error: unknown) => errorHandler(error, 'openSystemSettings'));
    } else {
      const status = await requestPushPermission().catch((error: unknown): PushPermission => {
        errorHandler(error, 'requestNotificationPermission');
        return 'denied';
      });
      this.log(`Request Push status: ${status}`);
      if (isCurrent()) this.updatePermissionStatus(status);
      void this.updateReminderState({ lastDateMs: Date.now(), popupShown: true });
    }
    onAnswer?.();
  }

  dismissReminder(message: TelemetryMessage): void {
    triggerTelemetryMessage(getVeskClient(this.tolva), { ...message, option: 'dismiss' });
    const dismissedCount = (this.reminderState?.dismissedCount ?? 0) + 1;
    void this.updateReminderState({ lastDateMs: Date.now(), dismissedCount });
  }

  /** Holds in memory also when the device can't store it. */
  async updateReminderState(partial: Partial<PushReminderState>): Promise<void> {
    const record = await this.tolva
      .getUntracked(storageState)
      .updateItem<PushReminderState>(REMINDER_KEY, partial)
      .catch(() => ({ ...this.reminderState, ...partial }));
    runInAction(() => (this.reminderState = { ...DEFAULT_REMINDER_STATE, ...record }));
  }

  /** Whether the screens to which notifications lead are there. */
  setNavigationReady(isReady: boolean): void {
    this.isNavigationReady = isReady;
  }

  setShowPlayerInfoOnStartup(tovakPlayerId?: string): void {
    this.showPlayerInfoOnStartup = tovakPlayerId;
  }

  private async register(): Promise<void> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    const isRegistered = await registerDevice(this.tolva);
    if (!isRegistered && isCurrent()) this.registration = undefined;
  }

  private get isLoggedIn(): boolean {
    return this.tolva.get(userFragmentStoreState).get().data !== undefined;
  }

  private resume(): void {
    // A device that is being signed out must not be registered again.
    if (!this.isLoggedIn || this.permissionStatus === 'unavailable') return;
    this.activeState = 'in_background';
    void this.checkNotificationPermissions();
    void clearBadgeCount(this.tolva);
  }

  private receive(event: ReceivedNotification): void {
    const { extras } = event;
    LOG_DEV('Got notification in app', event, LogStyles.notifications);
    this.log(`Push raw data: ${JSON.stringify(event)}`);
    if (extras.appResumed === 'true') {
      runInAction(() => (this.tappedNotification = event));
    } else if (extras.alert || extras['aps.alert']) {
      WARN_INTERNAL('Push, got push notification while active', extras);
      this.tolva
        .getUntracked(metricClientState)
        .addEvent({ eventType: 'tovak_mobile_push', value: 'received_while_active' });
    }
  }

  private open(event: ReceivedNotification): void {
    runInAction(() => (this.tappedNotification = undefined));
    openNotification(this.tolva, event, {
      activeState: this.activeState,
      showPlayerInfo: (tovakPlayerId) => this.setShowPlayerInfoOnStartup(tovakPlayerId),
    });
  }

  private log(message: string): void {
    this.tolva.getUntracked(devLogState).addLog({ type: DevLogType.Push, message });
  }
}

export const [pushNotificationState, usePushNotificationState] = tolvaSingleton({
  debugName: 'pushNotificationState',
  create: (tolva) => new PushNotificationState(tolva),
});

/** Whether a push reaches this phone. */
export const isPushEnabledState = tolvaComputed({
  debugName: 'isPushEnabled',
  get: ({ get }) => get(pushNotificationState).hasPushNotificationsEnabled,
});
