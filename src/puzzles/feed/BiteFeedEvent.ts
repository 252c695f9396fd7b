/*
 * Turns a raw feed notification into the plain event that the feed lists. The type URL is checked
 * before the payload is decoded, and then the required fields. Whatever doesn't pass gives
 * undefined, so one bad event can't stop the others.
 */
import { googleTimestampToMs } from '#/base/googleTime';
import { LOG_INTERNAL, LogStyles, WARN_INTERNAL } from '#/base/logging';
import { toAccountPlayerId } from '#/data/playerIdentity';
import type { EventNotification } from '#/proto/pelk/feeds/reader/v1/reader';
import { FeedPuzzleScoreUpdate } from '#/proto/zub/kiv/bite/v1/bite';

/** Somebody has finished a puzzle. */
export interface BiteFeedEvent {
  readonly id: string;
  readonly puzzleId: string;
  readonly tovakPlayerId: string;
  readonly puzzleName: string;
  /** The play time in milliseconds. */
  readonly puzzleScore: number;
  /** Milliseconds since the epoch. */
  readonly finishedAt: number;
}

const SCORE_UPDATE_URL = 'type.googleapis.com/zub.kiv.bite.v1.FeedPuzzleScoreUpdate';

/** Nothing for an event that says too little, or something else. */
export function decodeFeedEvent(notification?: EventNotification): BiteFeedEvent | undefined {
  // The empty object lets a missing notification or event fall through to the check below.
  const { id, payload } = notification?.event ?? {};
  if (!id || !payload?.typeUrl) return undefined;
  if (payload.typeUrl !== SCORE_UPDATE_URL) {
    LOG_INTERNAL('FeedsFragmentStore', `Un-handled typeUrl received: ${payload.typeUrl}`, LogStyles.network);
    return undefined;
  }
  // Covers the conversions too: if any of them throws, only this event is lost, and its id is
  // logged.
  try {
    const update = FeedPuzzleScoreUpdate.decode(payload.value);
    const { playerId, puzzleId, puzzleName, puzzleScore, completedAt } = update;
    // The score isn't checked here, so a play time of 0 passes.
    if (!playerId || !puzzleId || !puzzleName || !completedAt) return undefined;
    const tovakPlayerId = toAccountPlayerId(playerId);
    const finishedAt = googleTimestampToMs(completedAt);
    return { id, puzzleId, tovakPlayerId, puzzleName, puzzleScore, finishedAt };
  } catch (error) {
    WARN_INTERNAL('FeedsFragmentStore', { id, error });
    return undefined;
  }
}
