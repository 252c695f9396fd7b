import { setting } from '#/base/settings';
import { developmentServerUrl } from '#/platform/developmentServer';

/** The publisher's backend services. */
export enum PelkService {
  Rudo = 'Rudo',
  BiteAdmin = 'BiteAdmin',
  Chat = 'Chat',
  Feeds = 'Feeds',
  Friends = 'Friends',
  FriendRecommendations = 'FriendRecommendations',
  Follow = 'Follow',
  PushNotifications = 'PushNotifications',
  Group = 'Group',
  GroupMembership = 'GroupMembership',
  UnifiedMessaging = 'UnifiedMessaging',
}

/** The service's whole address; the settings "endpoint.<service>.prod" and "endpoint.<service>.test" hold it. */
export function getPelkServiceEndpoint(service: PelkService, isProduction: boolean): string {
  const developmentValue =
    service === PelkService.Chat
      ? `${developmentServerUrl.replace(/^http/, 'ws')}/websocket`
      : developmentServerUrl;
  return setting(`endpoint.${service}.${isProduction ? 'prod' : 'test'}`, developmentValue);
}
