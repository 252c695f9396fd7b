/*
 * Works out which parts of the user's own presence have to be sent. The chosen status and whether
 * push is enabled are compared with a cache of what was told last, and the differences are written
 * into a new update. The cache changes in the same step, so each difference comes out once.
 * Clearing the cache makes the next update complete again.
 */
import type { PresenceSessionService } from '#/bridge/services';
import { Operation } from '#/proto/pelk/social/presence/v1/presence';
import { isPushEnabledState } from '#/push/PushNotificationState';
import { type Tolva, tolvaSingleton, tolvaState } from '#/state';
import { PresenceStatus } from './presenceProperties';

type Update = NonNullable<Parameters<PresenceSessionService['partialUpdatePresence']>[0]['presenceUpdate']>;

/** What changed about the user's presence since it was last told. */
export interface PartialPresenceUpdate {
  properties: NonNullable<Update['properties']>;
  gameJoinTokens: Record<string, never>;
  appearOffline?: { operation: Operation; value: boolean };
}

/** The status that the user has chosen; none counts as online. */
export const userStatusState = tolvaState<PresenceStatus | undefined>({
  debugName: 'userStatusState',
  default: undefined,
  userBound: true,
});

export const isAppearingOffline = (tolva: Tolva): boolean =>
  tolva.get(userStatusState) === PresenceStatus.APPEAR_OFFLINE;

const REMOVAL = { operation: Operation.OPERATION_REMOVE };

/** Remembers what was told about the user's presence, so that only changes are. */
export class PresenceStateCache {
  private status?: PresenceStatus;
  private appearOffline?: boolean;
  private isReachable?: boolean;

  setStatus(update: PartialPresenceUpdate, status: PresenceStatus): void {
    // An equal status leaves the update untouched, and that is how an update comes to be empty.
    if (status === this.status) return;
    update.properties.tovak_status = {
      operation: Operation.OPERATION_UPDATE,
      value: { stringValue: status },
    };
    this.status = status;
  }

  removeStatus(update: PartialPresenceUpdate): void {
    // With no status told there is nothing to take back, which is also so right after the cache
    // was cleared.
    if (this.status === undefined) return;
    update.properties.tovak_status = REMOVAL;
    this.status = undefined;
  }

  setAppearOffline(update: PartialPresenceUpdate, value: boolean): void {
    // The cached value starts undefined, so the first update tells false as well.
    if (value === this.appearOffline) return;
    update.appearOffline = { operation: Operation.OPERATION_UPDATE, value };
    this.appearOffline = value;
  }

  updateIsReachable(update: PartialPresenceUpdate, isReachable: boolean): void {
    // The time is that of the change to reachable, in seconds; it isn't renewed while push stays
    // enabled. The first call with false differs from undefined and so sends a removal.
    if (isReachable === this.isReachable) return;
    const integerValue = Math.floor(Date.now() / 1000);
    update.properties.tovak_mobileLastSeenReachable = isReachable
      ? { operation: Operation.OPERATION_UPDATE, value: { integerValue } }
      : REMOVAL;
    this.isReachable = isReachable;
  }

  /** The next update tells everything again. */
  clearCachedState(): void {
    this.status = undefined;
    this.appearOffline = undefined;
    this.isReachable = undefined;
  }
}

export const [presenceStateCacheState] = tolvaSingleton({
  debugName: 'presenceStateCacheState',
  create: () => new PresenceStateCache(),
});

/** Counts what it returns as told. A reaction that calls it runs again when the user's presence changes. */
export function getPresenceUpdatedState(tolva: Tolva): PartialPresenceUpdate {
  // The cache already counts the result as told, so a caller that drops it loses the change until
  // the value changes again or the cache is cleared.
  const update: PartialPresenceUpdate = { properties: {}, gameJoinTokens: {} };
  // Read untracked, while the status and the push setting below are tracked: those two are what a
  // calling reaction depends on.
  const cache = tolva.getUntracked(presenceStateCacheState);
  const isOffline = isAppearingOffline(tolva);
  // Someone who appears offline has no status to show, so an earlier one is removed. Going from
  // online to offline gives a removal and appearOffline true; going back gives the status and
  // false.
  if (isOffline) cache.removeStatus(update);
  else cache.setStatus(update, tolva.get(userStatusState) ?? PresenceStatus.ONLINE);
  cache.setAppearOffline(update, isOffline);
  cache.updateIsReachable(update, tolva.get(isPushEnabledState));
  // A first call with no chosen status and push enabled holds the online status, appearOffline
  // false and the time of reachability. A second one right after it has no properties and no
  // appearOffline.
  return update;
}

/**
 * The join tokens are left out of the comparison, since they are empty in every update made here.
 * A value of false for appearOffline is a change too, hence the test for undefined.
 */
export const hasPresenceUpdateChanged = ({ properties, appearOffline }: PartialPresenceUpdate): boolean =>
  appearOffline !== undefined || Object.keys(properties).length > 0;
