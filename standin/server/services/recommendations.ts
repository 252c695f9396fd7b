/*
 * Tells players whom they may know, whom they met in matches, and what they share with given
 * candidates. The two services draw on the same acquaintances and social graph, and both the
 * recommendation stream and the in-game messages take their explanations from reasons(). Handlers
 * settle the player through ownId before looking anything up. A dismissal is recorded in
 * acquaintances, so later recommendation streams leave that player out.
 */
import { FriendRecommendationsDefinition } from '#/proto/pelk/friendrecommendations/v1/friendrecommendations';
import { UnifiedMessagingDefinition } from '#/proto/pelk/um/v1/um';
import { ownId } from '../callers';
import type { GrpcWebServices } from '../grpcWeb';
import type { World } from '../world/world';
import { timestamp } from './records';

const HOUR_MS = 3_600_000;
/** The reasons for a friend request that came from a recommendation. */
const INVITE_CONTEXT = '3675';

const entity = (id: string) => ({ playerId: { id } });

/** Whom a player may know, and why. */
export function serveRecommendations(services: GrpcWebServices, world: World): void {
  const { acquaintances, social } = world;

  services.add(FriendRecommendationsDefinition, {
    *listFriendRecommendationsStreaming({ entityId, recommendationEngineRequest }, caller) {
      const playerId = ownId(caller, entityId?.playerId);
      const locale = recommendationEngineRequest?.locale ?? '';
      // The list is worked out whole before the first yield, so a dismissal during the stream does
      // not shorten it.
      for (const id of acquaintances.recommendations(playerId)) {
        const mutualFriends = social.mutualFriends(playerId, id).map((friend) => entity(friend.playerId));
        yield {
          friendRecommendation: {
            entityId: entity(id),
            recommendationReason: {
              mutualFriends,
              additionalContext: reasons(world, playerId, id, locale),
            },
            recommendationTracking: { trackingTag: `${playerId}-${id}` },
          },
        };
      }
    },
    dismissFriendRecommendation({ entityId, targetEntityId }, caller) {
      acquaintances.dismiss(ownId(caller, entityId?.playerId), targetEntityId?.playerId?.id ?? '');
      return {};
    },
    *listRecentlyMetPlayerStreaming({ entityId, productIds }, caller) {
      for (const { playerId, match, isTeammate } of acquaintances.meetings(
        ownId(caller, entityId?.playerId),
      )) {
        // An empty productIds matches nothing, so the stream then ends without an entry.
        if (!productIds.includes(match.productId)) continue;
        // The meeting time counts back from the world's start, not from now: hoursAgo 3 is
        // 10800000 ms before it, however late the call.
        yield {
          recentlyMetPlayer: {
            entityId: entity(playerId),
            productId: { id: match.productId },
            recentlyMetTimestamp: timestamp(world.start - match.hoursAgo * HOUR_MS),
            additionalContext: {
              match_id: match.id,
              met_player_type: isTeammate ? 'same_team' : 'opponent',
            },
          },
        };
      }
    },
  });

  services.add(UnifiedMessagingDefinition, {
    retrieveInGameMessages({ playerIdMap, triggerIds, gameState }, caller) {
      const playerId = ownId(caller, { id: playerIdMap?.brannicId ?? '' });
      if (!triggerIds.includes(INVITE_CONTEXT)) return {};
      const locale = gameState.locale?.stringValue ?? '';
      // The answers are known by their places.
      const values = (gameState.candidates?.listValue?.values ?? []).map(({ structValue }) => {
        // Gives one entry per candidate in the same order; leaving one out would shift the later
        // answers onto the wrong candidates.
        const context = reasons(world, playerId, structValue?.fields.id?.stringValue ?? '', locale);
        const fields = Object.entries(context).map(([key, stringValue]) => [key, { stringValue }]);
        return { structValue: { fields: Object.fromEntries(fields) as Record<string, object> } };
      });
      const track = { trackingTag: `${playerId}-context` };
      const actions = [{ track, actions: { invite_ui_context: { listValue: { values } } } }];
      return { govId: 'standin', triggers: [{ triggerId: INVITE_CONTEXT, actions }] };
    },
  });
}

/** What both have in common, in the caller's language. */
function reasons(world: World, playerId: string, otherId: string, locale: string): Record<string, string> {
  const { acquaintances, social, start } = world;
  const games = acquaintances.commonGames(playerId, otherId);
  // Purchase times come from the position in the list: the first common game lies 240 hours (10
  // days) before the world's start, the second 20 days, in whole seconds. For juno and ines these
  // are Glacen26 and Scrimmo26.
  const bought = games.map((productId, index) => [
    productId,
    Math.floor((start - (index + 1) * 240 * HOUR_MS) / 1000),
  ]);
  const shared = JSON.stringify(Object.fromEntries(bought));
  const [country, language] = acquaintances.homeOf(otherId) ?? [];
  // Keeps the raw codes, while the result below holds readable names. An unknown country or
  // language is undefined here, and JSON.stringify drops such keys.
  const telemetry = {
    install_country: country,
    first_language: language,
    shared_entitlement: shared,
    mutual_friends: social.mutualFriends(playerId, otherId).length,
  };
  // With locale 'en', 'IS' becomes Iceland and 'is' Icelandic; a code that has no name comes back
  // as it is.
  const nameOf = (type: 'region' | 'language', code: string) =>
    new Intl.DisplayNames([locale], { type }).of(code) ?? code;
  return {
    ...(country && { install_country: nameOf('region', country) }),
    ...(language && { first_language: nameOf('language', language) }),
    shared_entitlement: shared,
    telemetry: JSON.stringify(telemetry),
  };
}
