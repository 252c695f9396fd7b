import { computed, makeObservable, observableRef, runInAction } from 'mobx';
import { errorHandler } from '#/base/errorHandler';
import { Experiments } from '#/data/experiments/experimentResults';
import { experimentsState } from '#/data/experiments/experimentsState';
import { StorageSimpleKey, storageState } from '#/device/StorageState';
import { pushNotificationState } from '#/push/PushNotificationState';
import { type Tolva, tolvaSingleton } from '#/state';

/** One for the device, whoever signs in. */
export interface OnboardingStateRecord {
  isOnboardingCompleted: boolean;
  /** 0: never. */
  onboardingCompletedOnMs: number;
}

export const DEFAULT_ONBOARDING_STATE: OnboardingStateRecord = {
  isOnboardingCompleted: false,
  onboardingCompletedOnMs: 0,
};

/** Whether the welcome flow comes before the main screens. */
export class OnboardingState {
  private record?: OnboardingStateRecord = undefined;
  /**
   * Decided when the record arrives or changes, never in between: allowing notifications in the middle of the flow
   * doesn't end it.
   */
  private shouldOnboardUser = false;

  constructor(private readonly tolva: Tolva) {
    makeObservable<this, 'record' | 'shouldOnboardUser'>(this, {
      record: observableRef,
      shouldOnboardUser: observableRef,
      isOnboardingStateReady: computed,
      showOnboardingFlow: computed,
    });
    void this.load();
  }

  /** Enough is known to choose the first screen. */
  get isOnboardingStateReady(): boolean {
    if (!this.record || this.tolva.get(pushNotificationState).permissionStatus === undefined) return false;
    // The order of the pages; asked for only when they are shown.
    return (
      !this.shouldOnboardUser || this.tolva.get(experimentsState).get(Experiments.m_ftue).data !== undefined
    );
  }

  get showOnboardingFlow(): boolean {
    return this.isOnboardingStateReady && this.shouldOnboardUser;
  }

  completeOnboardingFlow(): void {
    void this.updateOnboardingState({ isOnboardingCompleted: true, onboardingCompletedOnMs: Date.now() });
  }

  /** Holds until the app ends also when the device can't store it. */
  async updateOnboardingState(partial: Partial<OnboardingStateRecord>): Promise<void> {
    const record = await this.tolva
      .getUntracked(storageState)
      .updateItem<OnboardingStateRecord>(StorageSimpleKey.ONBOARDING_KEY, partial)
      .catch(() => ({ ...this.record, ...partial }));
    this.hold({ ...DEFAULT_ONBOARDING_STATE, ...record });
  }

  private async load(): Promise<void> {
    const record = await this.tolva
      .getUntracked(storageState)
      .getItem(StorageSimpleKey.ONBOARDING_KEY, DEFAULT_ONBOARDING_STATE)
      .catch((error: unknown) => {
        errorHandler(error, 'OnboardingState.load');
        return DEFAULT_ONBOARDING_STATE;
      });
    this.hold(record);
  }

  private hold(record: OnboardingStateRecord): void {
    const push = this.tolva.getUntracked(pushNotificationState);
    runInAction(() => {
      this.record = record;
      this.shouldOnboardUser =
        !push.hasPushNotificationsEnabled && !push.reminderState?.popupShown && !record.isOnboardingCompleted;
    });
  }
}

export const [onboardingState, useOnboardingState] = tolvaSingleton({
  debugName: 'onboardingState',
  create: (tolva) => new OnboardingState(tolva),
});
