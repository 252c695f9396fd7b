import { makeObservable, observableRef, runInAction } from 'mobx';
import { errorHandler } from '#/base/errorHandler';
import { StorageSimpleKey, type StorageState, storageState } from '#/device/StorageState';
import { tolvaSingleton } from '#/state';

/** One for the device, whoever signs in. */
export interface RecoNudgeRecord {
  /** In milliseconds since the epoch. */
  newBadgeSeenOnMs: number | null;
  newBadgeSentFriendRequest: boolean;
}

export const DEFAULT_RECO_NUDGE_STATE: RecoNudgeRecord = {
  newBadgeSeenOnMs: null,
  newBadgeSentFriendRequest: false,
};

const RECO_NEW_BADGE_TIMEOUT_MS = 24 * 60 * 60_000;

/** Whether recommendations still count as something new: for a day, or until one has led to a friend request. */
export class FriendRecoNudgeState {
  private record?: RecoNudgeRecord = undefined;

  constructor(private readonly storage: StorageState) {
    makeObservable<this, 'record'>(this, { record: observableRef });
    void this.load();
  }

  /** False until the record is known. The clock is read at each call. */
  get showNewBadge(): boolean {
    if (!this.record || this.record.newBadgeSentFriendRequest) return false;
    const { newBadgeSeenOnMs } = this.record;
    return !newBadgeSeenOnMs || Date.now() - newBadgeSeenOnMs <= RECO_NEW_BADGE_TIMEOUT_MS;
  }

  setNewBadgeSeenOn(): void {
    if (this.record && !this.record.newBadgeSeenOnMs) {
      void this.updateRecoNudgeState({ newBadgeSeenOnMs: Date.now() });
    }
  }

  setSentFriendRequest(): void {
    if (this.record && !this.record.newBadgeSentFriendRequest) {
      void this.updateRecoNudgeState({ newBadgeSentFriendRequest: true });
    }
  }

  /** Holds until the app ends also when the device can't store it. */
  async updateRecoNudgeState(partial: Partial<RecoNudgeRecord>): Promise<void> {
    this.hold({ ...DEFAULT_RECO_NUDGE_STATE, ...this.record, ...partial });
    await this.storage
      .updateItem<RecoNudgeRecord>(StorageSimpleKey.FRIEND_RECO_NUDGE, partial)
      .catch((error: unknown) => errorHandler(error, 'FriendRecoNudgeState.update'));
  }

  private async load(): Promise<void> {
    await this.storage
      .getItem(StorageSimpleKey.FRIEND_RECO_NUDGE, DEFAULT_RECO_NUDGE_STATE)
      .then((record) => this.hold(record))
      .catch((error: unknown) => errorHandler(error, 'FriendRecoNudgeState.load'));
  }

  private hold(record: RecoNudgeRecord) {
    runInAction(() => (this.record = record));
  }
}

export const [friendRecoNudgeState, useFriendRecoNudgeState] = tolvaSingleton({
  debugName: 'friendRecoNudgeState',
  create: (tolva) => new FriendRecoNudgeState(tolva.get(storageState)),
});
