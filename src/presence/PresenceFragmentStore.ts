import { transaction } from 'mobx';
import { Disposers, type Disposer } from '#/base/Disposers';
import { WARN_INTERNAL } from '#/base/logging';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { DevicePlatformId, toPlayerIdentifiers } from '#/data/playerIdentity';
import { orvelPlayerCommonInfoState, playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { orvelPlayerCommonInfoUpdater } from '#/data/players/playerInfoUpdater';
import { runQuery } from '#/data/runQuery';
import { handleStream } from '#/data/strategies/handleStream';
import { DataResultsStream } from '#/data/strategies/resultStreams';
import { SimpleAbortSignal, withRetries } from '#/data/withRetries';
import { emptyResponse } from '#/schema/fields';
import { type Tolva, tolvaSingleton, untrackedContext } from '#/state';
import type { BaseStream } from '#/streams/BaseStream';
import { DevLogType, devLogState } from '#/telemetry/devLog';
import {
  applyPresence,
  consolidateReconnectUpdates,
  createTovakPresencesMap,
  removeSessions,
} from './presenceMap';
import type { PresenceMap, TovakPresence } from './TovakPresence';

const PRESENCE_BATCH_DURATION = 1000;
const PRESENCE_INITIAL_BATCH_DURATION = 2000;
const PRESENCE_INITIAL_BATCH_TIMEOUT = 3000;
/** Those who are around are told in one burst after the subscription; a pause of this length is its end. */
const PRESENCE_BURST_PAUSE = 200;

/** Who is around, on what, doing what: the live sessions of every player whom the user may see. */
export class PresenceFragmentStore extends SingletonFragmentStore<PresenceMap> {
  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'Presence' });
  }

  /**
   * Follows the stream until the returned function is called. What was known stays until the stream's first batch
   * takes its place.
   */
  setValidatedStream(stream: BaseStream<TovakPresence>): Disposer {
    const disposers = new Disposers();
    let isFirstBatch = true;
    const applyBatch = (records: readonly TovakPresence[]) => {
      untrackedContext(() => transaction(() => this.applyBatch(records, isFirstBatch)));
      isFirstBatch = false;
    };

    const fragment = this.get();
    const { uninitialized } = untrackedContext(() => fragment.toProps());
    if (uninitialized) fragment.update({ loading: true, uninitialized: false });
    const batches = new DataResultsStream(stream, PRESENCE_BATCH_DURATION, PRESENCE_INITIAL_BATCH_DURATION);
    disposers.add(
      handleStream(batches, {
        onStreamData: applyBatch,
        onStreamError: (error) => WARN_INTERNAL('PresenceFragmentStore stream error', { error }),
      }),
    );
    // With nobody around, no batch ever comes.
    disposers.addTimeout(() => {
      if (untrackedContext(() => fragment.loading)) applyBatch([]);
    }, PRESENCE_INITIAL_BATCH_TIMEOUT);

    const abortSignal = new SimpleAbortSignal();
    disposers.add(() => abortSignal.abort());
    let burstPause: ReturnType<typeof setTimeout> | undefined;
    disposers.add(() => clearTimeout(burstPause));
    const awaitEndOfBurst = () => {
      clearTimeout(burstPause);
      if (isFirstBatch) burstPause = setTimeout(() => batches.flush(), PRESENCE_BURST_PAUSE);
    };
    void this.subscribeToPresenceUpdates(abortSignal).then(() => {
      if (abortSignal.isAborted()) return;
      awaitEndOfBurst();
      disposers.add(stream.data.subscribe(awaitEndOfBurst));
    });
    return disposers.disposeAll;
  }

  /** Forgets those of the player's sessions for which the predicate holds. */
  removeSelectPointsOfPresence(tovakPlayerId: string, isRemoved: (record: TovakPresence) => boolean): void {
    const map = untrackedContext(() => this.get().data);
    if (map) removeSessions(map, tovakPlayerId, isRemoved);
  }

  private async subscribeToPresenceUpdates(abortSignal: SimpleAbortSignal): Promise<void> {
    const { PresenceSession } = this.tolva.getUntracked(tovakBindingsState);
    const { error } = await withRetries(
      () =>
        runQuery(() => PresenceSession.subscribeToFriendsPresence({}), emptyResponse, {
          debugName: 'subscribeToFriendsPresence',
        }),
      { abortSignal, withBackoff: true },
    );
    if (abortSignal.isAborted()) return;
    if (error) WARN_INTERNAL('Presence - Failed to start subscribeToFriendsPresence', { error });
    this.log(
      error
        ? `subscribeToFriendsPresence failed starting ${error.message}`
        : 'subscribeToFriendsPresence started',
    );
  }

  private applyBatch(records: readonly TovakPresence[], isFirstBatch: boolean): void {
    const fragment = this.get();
    const map = fragment.data;
    const changes = consolidateReconnectUpdates(records);
    this.log(`Got events on stream:\n${changes.map((record) => this.describe(record)).join('\n\n')}`);
    if (!map || isFirstBatch) {
      const data = createTovakPresencesMap(changes);
      fragment.update({ ...fragment.toProps(), data, loading: false, uninitialized: false });
      return;
    }
    for (const record of changes) {
      const ended = applyPresence(map, record);
      if (ended?.isOnline && !ended.isMobile) this.noteLastSeen(record);
    }
  }

  private noteLastSeen({ tovakPlayerId }: TovakPresence): void {
    const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
    if (!orvelPlayerId) return;
    orvelPlayerCommonInfoUpdater(this.tolva.get(orvelPlayerCommonInfoState), {
      orvelPlayerId,
      mostRecentlyLoggedInPersonaDate: Math.floor(Date.now() / 1000),
      mostRecentlyLoggedInTovakPlayerId: tovakPlayerId,
    });
  }

  private log(message: string): void {
    this.tolva.get(devLogState).addLog({ type: DevLogType.Presence, message });
  }

  private describe(record: TovakPresence): string {
    const { orvelPlayerId = '' } = toPlayerIdentifiers(record.tovakPlayerId);
    const personas = this.tolva.get(playerInfoFragmentStoreState).findByOrvelPlayerId(orvelPlayerId);
    const name = personas.find(({ id }) => id === record.tovakPlayerId)?.data?.displayName ?? 'Unknown';
    const phone = record.devicePlatformId === DevicePlatformId.Android ? ' (Android)' : ' (iOS)';
    const device = `(${record.playerNetworkId})${record.isMobile ? phone : ''}`;
    const state = `${record.isOnline ? 'online' : 'offline'} ${device}${record.isReachable ? ' (Reachable)' : ''}`;
    return `${name} - ${state}\nsid: ${record.sessionId}`;
  }
}

export const [presenceFragmentStoreState, usePresenceFragmentStore] = tolvaSingleton({
  debugName: 'presenceFragmentStoreState',
  create: (tolva) => new PresenceFragmentStore(tolva),
});
