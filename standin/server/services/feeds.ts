/*
 * Serves a player's puzzle results as a feed, either as a list of recent scores or as a stream of
 * new ones. Both ways accept a single feed name and send their scores through toNotification, so
 * an event looks the same however it was fetched. The player is the caller; the requests have no
 * say in whose scores are read.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { type EventNotification, ReaderServiceDefinition } from '#/proto/pelk/feeds/reader/v1/reader';
import { FeedPuzzleScoreUpdate } from '#/proto/zub/kiv/bite/v1/bite';
import { eventQueue } from '../eventQueue';
import type { GrpcWebServices } from '../grpcWeb';
import { puzzleName, type Score } from '../world/puzzles';
import { Refusal } from '../world/refusal';
import type { World } from '../world/world';
import { timestamp } from './records';

const PUZZLE_RESULTS = 'zub.bite.community_shares.v1';

export function serveFeeds(services: GrpcWebServices, { puzzles }: World): void {
  services.add(ReaderServiceDefinition, {
    getEvents({ feedNames, beforeTimestamp }, { playerId }) {
      // One unknown name refuses the whole request before any score is read.
      feedNames.forEach(requireFeed);
      const scores = puzzles.recentScores(playerId, beforeTimestamp?.notificationLimit ?? 0);
      return scores.map((score) => ({ eventNotification: toNotification(score) }));
    },
    async *streamFeedsEvents(requests, { playerId, signal }) {
      for await (const { streamRequest } of requests) {
        // Messages that do not subscribe to a feed are passed over without an answer.
        if (!streamRequest?.subscribeFeed) continue;
        requireFeed(streamRequest.subscribeFeed.feedName);
        // The queue turns the onScore callbacks into something the loop below can wait for, and is
        // tied to the signal of the call.
        const scores = eventQueue<Score>(signal, (push) => puzzles.onScore(playerId, push));
        for await (const score of scores) yield { eventNotification: toNotification(score) };
      }
    },
  });
}

function requireFeed(name: string): void {
  if (name !== PUZZLE_RESULTS) throw new Refusal(GrpcStatus.NOT_FOUND, `FEED_NOT_FOUND: ${name}`);
}

function toNotification(score: Score): EventNotification {
  const { id, playerId, puzzle, playedMs, finishedAt } = score;
  // The message has a fixed number of digits, so 61234.6 ms is sent as 61235.
  const update = FeedPuzzleScoreUpdate.fromPartial({
    playerId,
    puzzleId: puzzle.id,
    puzzleName: puzzleName(puzzle),
    puzzleScore: Math.round(playedMs),
    completedAt: timestamp(finishedAt),
  });
  // The payload is plain bytes, and this name tells the reader which message to decode them as. It
  // has to go with the type encoded below.
  const typeUrl = 'type.googleapis.com/zub.kiv.bite.v1.FeedPuzzleScoreUpdate';
  return { event: { id, payload: { typeUrl, value: FeedPuzzleScoreUpdate.encode(update).finish() } } };
}
