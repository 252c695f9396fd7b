/*
 * Keeps each player's push notification preferences in a map, filed under the id that ownId
 * returns, so a fetch gives back what the last update stored.
 */
import {
  PushNotificationPreferencesServiceDefinition,
  type PushNotificationPreferencesMessage,
} from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { ownId } from '../callers';
import type { GrpcWebServices } from '../grpcWeb';

export function servePushPreferences(services: GrpcWebServices): void {
  const saved = new Map<string, PushNotificationPreferencesMessage>();

  services.add(PushNotificationPreferencesServiceDefinition, {
    fetchPushNotification: ({ playerId }, caller) => saved.get(ownId(caller, { id: playerId })) ?? {},
    updatePushNotification({ key, message }, caller) {
      const playerId = ownId(caller, { id: key?.playerId ?? '' });
      // Without a message the saved preferences stay, and the answer shows them.
      if (message) saved.set(playerId, message);
      return saved.get(playerId) ?? {};
    },
  });
}
