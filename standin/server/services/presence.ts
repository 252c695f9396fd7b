/*
 * Lets an app open a presence session, say what its player is doing and follow other players. A
 * client first creates a session and then shows the token it got in every other call.
 * connectToPresenceSession is the one stream here; the watch methods only change whom a session
 * follows and answer with an empty message. The sessions themselves live in world.presence, which
 * gets the caller's id with each call.
 */
import { GrpcStatus } from '#/net/GrpcError';
import {
  PresenceServiceDefinition,
  type ConnectToPresenceSessionResponse,
  type DeepPartial,
  type PresenceSessionToken,
} from '#/proto/pelk/social/presence/v1/presence';
import { eventQueue } from '../eventQueue';
import type { GrpcWebServices } from '../grpcWeb';
import { isVisiblyOnline, type PresenceChange } from '../world/presence';
import { Refusal } from '../world/refusal';
import type { World } from '../world/world';
import { timestamp } from './records';

export function servePresence(services: GrpcWebServices, world: World): void {
  const { presence } = world;

  services.add(PresenceServiceDefinition, {
    createPresenceSession({ clientInfo }, { playerId }) {
      if (!clientInfo) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'clientInfo is missing');
      const { id } = presence.createAppSession(playerId, clientInfo);
      // The token is simply the session id as UTF-8 bytes, which sessionId below turns back into
      // text.
      return { presenceSessionId: id, presenceSessionToken: { token: new TextEncoder().encode(id) } };
    },
    deletePresenceSession({ presenceSessionToken }, { playerId }) {
      presence.deleteAppSession(playerId, sessionId(presenceSessionToken));
      return {};
    },
    // Hands the update over as the complete new presence, where the partial method below has it
    // applied to what the session already shows. Both refuse a request without an update.
    updatePresenceSession({ presenceSessionToken, presenceUpdate }, { playerId }) {
      if (!presenceUpdate) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'presenceUpdate is missing');
      presence.replacePresence(playerId, sessionId(presenceSessionToken), presenceUpdate);
      return {};
    },
    partialUpdatePresenceSession({ presenceSessionToken, presenceUpdate }, { playerId }) {
      if (!presenceUpdate) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'presenceUpdate is missing');
      presence.updatePresence(playerId, sessionId(presenceSessionToken), presenceUpdate);
      return {};
    },
    connectToPresenceSession({ presenceSessionToken, presence: shown }, { playerId, signal }) {
      const id = sessionId(presenceSessionToken);
      // Comes before attaching, so the session already shows the new presence when its stream is
      // set up. Without one in the request, the session keeps what it had.
      if (shown) presence.replacePresence(playerId, id, shown);
      return eventQueue<DeepPartial<ConnectToPresenceSessionResponse>>(signal, (push) =>
        presence.attach(playerId, id, (change) =>
          push({ presenceNotification: toNotification(world, change) }),
        ),
      );
    },
    subscribeToFriendsPresence({ presenceSessionToken }, { playerId }) {
      presence.watchFriends(playerId, sessionId(presenceSessionToken));
      return {};
    },
    subscribeToPlayersPresence({ presenceSessionToken, targetPlayerIds }, { playerId }) {
      // Needs the session as well as the player, since one player may have several sessions that
      // follow different people.
      presence.watchPlayers(
        playerId,
        sessionId(presenceSessionToken),
        targetPlayerIds.map(({ id }) => id),
      );
      return {};
    },
    unsubscribeFromPlayersPresence({ presenceSessionToken, targetPlayerIds }, { playerId }) {
      presence.unwatchPlayers(
        playerId,
        sessionId(presenceSessionToken),
        targetPlayerIds.map(({ id }) => id),
      );
      return {};
    },
  });
}

/**
 * Refuses only a token that is absent. Whether the id in it belongs to a session of this player is
 * for world.presence to decide.
 */
function sessionId(token: PresenceSessionToken | undefined): string {
  if (!token) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'presenceSessionToken is missing');
  return new TextDecoder().decode(token.token);
}

function toNotification(world: World, { session, isNews }: PresenceChange) {
  // Looked up for the player and not for the session, and left out when there is no such time.
  const lastSeen = world.presence.lastSeenOnline(session.playerId);
  return {
    playerId: { id: session.playerId },
    playerOnline: isVisiblyOnline(session),
    lastSeenOnline: lastSeen === undefined ? undefined : timestamp(lastSeen),
    sessionNotification: {
      presenceSessionId: session.id,
      online: isVisiblyOnline(session),
      updateTimestamp: timestamp(session.updated),
      client: session.client,
      activityDescription: session.activityDescription,
      activityDetails: session.activityDetails,
      properties: session.appearOffline ? {} : session.properties,
      joinable: session.joinable,
      updated: isNews,
    },
  };
}
