/*
 * Keeps a map of live sessions by player, fed from a stream of presence records. For each new
 * stream, records go two ways: in batches they change the map that is already shown, and they are
 * collected for a fresh map. When the roll call finds that the burst of friends is over, the fresh
 * map replaces the shown one, which drops whoever was not told of again. The roll call starts once
 * the subscription to friends has been answered, and everything belonging to a stream ends with
 * its disposer.
 */
import { transaction } from 'mobx';
import { Disposable } from '#/base/Disposable';
import type { Disposer } from '#/base/Disposers';
import { WARN_INTERNAL } from '#/base/logging';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { keepTrying } from '#/data/askAgain';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { DevicePlatformId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { orvelPlayerCommonInfoState, playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { orvelPlayerCommonInfoUpdater } from '#/data/players/playerInfoUpdater';
import { runQuery } from '#/data/runQuery';
import { handleStream } from '#/data/strategies/handleStream';
import { DataResultsStream } from '#/data/strategies/resultStreams';
import { orvelFriendsOrvelPlayerIdsState } from '#/friends/orvelFriends';
import { emptyResponse } from '#/schema/fields';
import { type Tolva, tolvaComputed, tolvaSingleton, tolvaState, untrackedContext } from '#/state';
import type { BaseStream } from '#/streams/BaseStream';
import { DevLogType, devLogState } from '#/telemetry/devLog';
import { extraPresenceOrvelPlayerIdsState } from './extraPlayers';
import {
  applyPresence,
  consolidateReconnectUpdates,
  createTovakPresencesMap,
  removeSessions,
} from './presenceMap';
import { RollCall } from './RollCall';
import type { PresenceMap, TovakPresence } from './TovakPresence';

/**
 * In milliseconds. The end of a roll call doesn't wait for it, but flushes the batch.
 */
const PRESENCE_BATCH_DURATION = 1000;

/** Who is around, on what, doing what: the live sessions of every player whom the user may see. */
export class PresenceFragmentStore extends SingletonFragmentStore<PresenceMap> {
  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'Presence' });
  }

  /**
   * Follows the stream until the returned function is called. What was known stays, with the changes that come, until
   * the stream has told of everybody who is around.
   */
  setValidatedStream(stream: BaseStream<TovakPresence>): Disposer {
    const fragment = this.get();
    // Only the first stream puts the store into loading. With a later one the earlier data stays
    // readable, and the loading flag isn't raised again.
    const { uninitialized } = untrackedContext(() => fragment.toProps());
    if (uninitialized) fragment.update({ loading: true, uninitialized: false });

    // Holds all that belongs to this stream. Its disposed flag also tells the pending subscription
    // that it is no longer wanted.
    const following = new Disposable();
    const batches = new DataResultsStream(stream, PRESENCE_BATCH_DURATION);
    /** Everybody of whom the stream has told, while it still tells who is around. */
    let told: TovakPresence[] | undefined = [];
    const rollCall = new RollCall(() => {
      // Records that still wait in a batch must reach the collected list before the map is made
      // from it. A friend told of 200 ms ago may be in a batch of 1000 ms, and would be missing
      // from the new map without this.
      batches.flush();
      const data = createTovakPresencesMap(told ?? []);
      // Ends the collecting; from here on, records are applied to the new map only.
      told = undefined;
      fragment.update({ data, loading: false, uninitialized: false });
    });
    following.addDisposer(rollCall.dispose);
    // Listens to the stream itself and not to the batches: a pause of 200 ms can't be seen in
    // records that are handed on once a second.
    following.addDisposer(
      stream.data.subscribe((record) => {
        if (untrackedContext(() => this.isFriend(record))) rollCall.note(record);
      }),
    );
    following.addDisposer(
      handleStream(batches, {
        onStreamData: (records) => {
          // Collected for the coming map and applied to the present one as well, so that what is
          // shown keeps up during the roll call. The transaction lets observers react once to the
          // whole batch.
          told?.push(...records);
          untrackedContext(() => transaction(() => this.applyChanges(records)));
        },
        onStreamError: (error) => WARN_INTERNAL('PresenceFragmentStore stream error', { error }),
      }),
    );
    // The stream may have been let go while the subscription was pending. Starting the roll call
    // then would set a timer after its disposal, and an old stream could replace the data of a
    // newer one.
    void this.subscribeToFriends(() => !following.disposed).then(() => {
      if (following.disposed) return;
      rollCall.start();
      this.tolva.set(isRollCalledState, true);
    });
    return following.dispose;
  }

  /** Forgets those of the player's sessions for which the predicate holds. */
  removeSelectPointsOfPresence(tovakPlayerId: string, isRemoved: (record: TovakPresence) => boolean): void {
    const map = untrackedContext(() => this.get().data);
    if (map) removeSessions(map, tovakPlayerId, isRemoved);
  }

  private async subscribeToFriends(isWanted: () => boolean): Promise<void> {
    const { PresenceSession } = this.tolva.getUntracked(tovakBindingsState);
    await keepTrying(this.tolva, isWanted, async () => {
      const { error } = await runQuery(() => PresenceSession.subscribeToFriendsPresence({}), emptyResponse, {
        debugName: 'subscribeToFriendsPresence',
      });
      if (isWanted()) {
        this.log(`subscribeToFriendsPresence ${error ? `failed starting ${error.message}` : 'started'}`);
      }
      // A failure arrives as a value and not as an exception; returning false is what makes
      // keepTrying ask again.
      return !error;
    });
  }

  /** The user, and strangers whom they see as well, are subscribed to by themselves. */
  private isFriend({ tovakPlayerId }: TovakPresence): boolean {
    // A player who is both a friend and an extra counts as a friend. With extras {me, 7} and
    // friends {7}, a record of 7 extends the roll call and one of me doesn't. An account in
    // neither set counts as a friend too.
    const { orvelPlayerId = '' } = toPlayerIdentifiers(tovakPlayerId);
    return (
      !this.tolva.get(extraPresenceOrvelPlayerIdsState).has(orvelPlayerId) ||
      this.tolva.get(orvelFriendsOrvelPlayerIdsState).has(orvelPlayerId)
    );
  }

  private applyChanges(records: readonly TovakPresence[]): void {
    const map = this.get().data;
    const changes = consolidateReconnectUpdates(records);
    this.log(() => `Got events on stream:\n${changes.map((record) => this.describe(record)).join('\n\n')}`);
    // Before the first roll call ends there is no map to change. The records aren't lost, since
    // the caller has already collected them for it.
    if (!map) return;
    for (const record of changes) {
      const ended = applyPresence(map, record);
      // Noted when the session given back was online and not on a phone. Its own persona id is
      // used, as the record that ends a session may name another network.
      if (ended?.isOnline && !ended.isMobile) this.noteLastSeen(ended);
    }
  }

  private noteLastSeen({ tovakPlayerId }: TovakPresence): void {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    if (!orvelPlayerId) return;
    // The date is in whole seconds: 1,700,000,500,900 ms becomes 1,700,000,500.
    orvelPlayerCommonInfoUpdater(this.tolva.get(orvelPlayerCommonInfoState), {
      orvelPlayerId,
      mostRecentlyLoggedInPersonaDate: Math.floor(Date.now() / 1000),
      mostRecentlyLoggedInTovakPlayerId: tovakPlayerId,
    });
  }

  private log(message: string | (() => string)): void {
    this.tolva.get(devLogState).addLog({ type: DevLogType.Presence, message });
  }

  private describe(record: TovakPresence): string {
    const { orvelPlayerId = '' } = toPlayerIdentifiers(record.tovakPlayerId);
    const personas = this.tolva.get(playerInfoFragmentStoreState).findByOrvelPlayerId(orvelPlayerId);
    const name = personas.find(({ id }) => id === record.tovakPlayerId)?.data?.displayName ?? 'Unknown';
    // Anything but Android reads as iOS here, which matters only for mobile sessions, as the text
    // is left out for others.
    const phone = record.devicePlatformId === DevicePlatformId.Android ? ' (Android)' : ' (iOS)';
    const device = `(${record.playerNetworkId})${record.isMobile ? phone : ''}`;
    const state = `${record.isOnline ? 'online' : 'offline'} ${device}${record.isReachable ? ' (Reachable)' : ''}`;
    return `${name} - ${state}\nsid: ${record.sessionId}`;
  }
}

/** The server has been asked who is around, and is about to tell. */
export const isRollCalledState = tolvaState({ debugName: 'isRollCalled', default: false, userBound: true });

export const [presenceFragmentStoreState, usePresenceFragmentStore] = tolvaSingleton({
  debugName: 'presenceFragmentStoreState',
  create: (tolva) => new PresenceFragmentStore(tolva),
});

/** Whether the server has told who is around; before that, nobody is known to be offline. */
export const isPresenceKnownState = tolvaComputed({
  debugName: 'isPresenceKnown',
  // Stays true while a later stream is being roll-called, because the earlier data is kept until
  // then.
  get: ({ get }) => get(presenceFragmentStoreState).get().data !== undefined,
});
