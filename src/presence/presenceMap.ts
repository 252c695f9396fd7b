import { untracked } from 'mobx';
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_INTERNAL, LogStyles } from '#/base/logging';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import type { PointsOfPresence, PresenceMap, TovakPresence } from './TovakPresence';

type Records = readonly TovakPresence[];

const bySession = (records: Records): PointsOfPresence =>
  new Map(records.map((record) => [record.sessionId, record]));

const isPresent = ({ isOnline, isReachable }: TovakPresence) => isOnline || isReachable;

/** The last record of each session. */
export const consolidateReconnectUpdates = (records: Records): Records => [...bySession(records).values()];

/**
 * Who signs in again with the same device and product leaves the old session behind: the newest one counts, and of
 * equally new ones the last.
 */
export function consolidateAbandonedPresenceSessions(records: Records): Records {
  if (records.length < 2) return records;
  const kept = new Map<string, TovakPresence>();
  const discardedSessions: string[] = [];
  for (const record of records) {
    const bucket = `${record.devicePlatformId}:${record.productId}:${record.tovakPlayerId}`;
    const previous = kept.get(bucket);
    if (previous && (previous.updateTimestamp ?? 0) > (record.updateTimestamp ?? 0)) continue;
    if (previous && previous.sessionId !== record.sessionId) discardedSessions.push(previous.sessionId);
    kept.set(bucket, record);
  }
  const consolidated = [...kept.values()];
  if (discardedSessions.length > 0 && isDebugEnabled(DebugFeature.Presence)) {
    const data = { sessions: records, consolidated, discardedSessions };
    LOG_INTERNAL('presence sessions consolidated', data, LogStyles.state);
  }
  return consolidated;
}

/** The presence that the records tell of, when nothing was known before them. */
export function createTovakPresencesMap(records: Records): PresenceMap {
  const players = new Map<string, Map<string, TovakPresence>>();
  const present = consolidateReconnectUpdates(records).filter(isPresent);
  for (const record of consolidateAbandonedPresenceSessions(present)) {
    const sessions = players.get(record.tovakPlayerId) ?? new Map<string, TovakPresence>();
    players.set(record.tovakPlayerId, sessions.set(record.sessionId, record));
  }
  return new OptimizedObservableMap<string, PointsOfPresence>(players, 'Presence');
}

/** Applies one change; gives the record of the session that it ended. For untracked callers. */
export function applyPresence(map: PresenceMap, record: TovakPresence): TovakPresence | undefined {
  if (isPresent(record)) {
    const known = map.get(record.tovakPlayerId)?.values() ?? [];
    map.set(record.tovakPlayerId, bySession(consolidateAbandonedPresenceSessions([...known, record])));
    return undefined;
  }
  const playerId = findPlayerOfSession(map, record);
  const ended = playerId === undefined ? undefined : map.get(playerId)?.get(record.sessionId);
  if (playerId !== undefined)
    removeSessions(map, playerId, ({ sessionId }) => sessionId === record.sessionId);
  return ended;
}

/** A session that ends may be known under another persona than the one it ends with. */
function findPlayerOfSession(map: PresenceMap, { tovakPlayerId, sessionId }: TovakPresence) {
  if (map.get(tovakPlayerId)?.has(sessionId)) return tovakPlayerId;
  return map.keys().find((playerId) => map.get(playerId)?.has(sessionId));
}

export function removeSessions(
  map: PresenceMap,
  tovakPlayerId: string,
  isRemoved: (record: TovakPresence) => boolean,
): void {
  const known = untracked(() => [...(map.get(tovakPlayerId)?.values() ?? [])]);
  const remaining = known.filter((record) => !isRemoved(record));
  if (remaining.length === 0) map.delete(tovakPlayerId);
  else map.set(tovakPlayerId, bySession(remaining));
}
