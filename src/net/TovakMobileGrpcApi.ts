/*
 * Binds each generated service definition to a client chosen by key and offers the result as a
 * typed field. All the fields are built by the private method service while an instance is
 * constructed. The key decides only which client carries the calls; the definition decides which
 * methods the field has, so the two names may differ, as with Rudo and BiteServiceDefinition.
 */
import { PushNotificationPreferencesServiceDefinition } from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { ReaderServiceDefinition } from '#/proto/pelk/feeds/reader/v1/reader';
import { FriendRecommendationsDefinition } from '#/proto/pelk/friendrecommendations/v1/friendrecommendations';
import { FollowServiceDefinition } from '#/proto/pelk/social/follow/v1/follow';
import {
  GroupInstanceServiceDefinition,
  GroupMembershipServiceDefinition,
} from '#/proto/pelk/social/groups/v1/groups';
import { UnifiedMessagingDefinition } from '#/proto/pelk/um/v1/um';
import { BiteAdminServiceDefinition, BiteServiceDefinition } from '#/proto/zub/kiv/bite/v1/bite';
import { GrpcApiBase } from './GrpcApiBase';
import type { CallHeaders } from './GrpcError';
import type { GrpcWebWrapper } from './GrpcWebWrapper';
import { createServiceApi, type ServiceApi, type ServiceDefinition } from './serviceApi';

export type GrpcClientKey =
  | 'Feeds'
  | 'FriendRecommendations'
  | 'UnifiedMessaging'
  | 'Rudo'
  | 'BiteAdmin'
  | 'Follow'
  | 'PushNotificationSettings'
  | 'Group'
  | 'GroupMembership';

/**
 * The Record type demands an entry for every key, so a new key without a client does not compile.
 */
export type GrpcClients = Readonly<Record<GrpcClientKey, GrpcWebWrapper>>;

/** The publisher's own services, each over the client of its key. */
export class TovakMobileGrpcApi extends GrpcApiBase {
  readonly Feeds = this.service('Feeds', ReaderServiceDefinition);
  readonly FriendRecommendations = this.service('FriendRecommendations', FriendRecommendationsDefinition);
  readonly UnifiedMessaging = this.service('UnifiedMessaging', UnifiedMessagingDefinition);
  readonly Rudo = this.service('Rudo', BiteServiceDefinition);
  readonly BiteAdmin = this.service('BiteAdmin', BiteAdminServiceDefinition);
  readonly Follow = this.service('Follow', FollowServiceDefinition);
  readonly PushNotificationSettings = this.service(
    'PushNotificationSettings',
    PushNotificationPreferencesServiceDefinition,
  );
  readonly Group = this.service('Group', GroupInstanceServiceDefinition);
  readonly GroupMembership = this.service('GroupMembership', GroupMembershipServiceDefinition);

  constructor(
    readonly grpcClients: GrpcClients,
    grpcMetadata?: CallHeaders,
  ) {
    super(grpcMetadata);
  }

  private service<D extends ServiceDefinition>(key: GrpcClientKey, definition: D): ServiceApi<D> {
    // Field initialisers can run before the constructor has assigned grpcClients. Passing a
    // function leaves the lookup to the moment it is called, where reading the client here could
    // fail.
    return createServiceApi(this, () => this.grpcClients[key], definition);
  }
}
