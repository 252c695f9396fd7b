import type { Disposer } from '#/base/Disposers';
import { SimpleEvent } from '#/base/SimpleEvent';
import {
  DeepLinkServiceDefinition,
  PartyServiceDefinition,
  RecentlyMetServiceDefinition,
} from '#/proto/native/game/game';
import { IdentityServiceDefinition } from '#/proto/native/identity/identity';
import { PlatformFriendsServiceDefinition } from '#/proto/native/platform/platform';
import { CrossplayVendraServiceDefinition } from '#/proto/pelk/crossplayvendra/v1/crossplayvendra';
import { ReaderServiceDefinition } from '#/proto/pelk/feeds/reader/v1/reader';
import {
  FavoritesDefinition,
  FriendListNotificationsDefinition,
  FriendsDefinition,
  InvitesDefinition,
} from '#/proto/pelk/friends/v1/friends';
import { FriendsNotificationsServiceDefinition } from '#/proto/pelk/friends/v2/friends';
import { PlayerCardServiceDefinition } from '#/proto/pelk/playercard/v1/playercard';
import { PlayerSearchDefinition } from '#/proto/pelk/playersearch/grpc/search/v1/service/service';
import { GameInviteServiceDefinition } from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import { PresenceServiceDefinition } from '#/proto/pelk/social/presence/v1/presence';
import {
  BlockDefinition,
  BlockListNotificationsDefinition,
  MuteDefinition,
  MuteListNotificationsDefinition,
} from '#/proto/pelk/social/privacy/v1/privacy';
import { VRKServiceDefinition } from '#/proto/zub/kiv/vrk/vrk';
import type { BaseStream } from '#/streams/BaseStream';
import { GrpcApiBase } from '../GrpcApiBase';
import type { CallHeaders } from '../GrpcError';
import type { GrpcWebWrapper } from '../GrpcWebWrapper';
import { createServiceApi, type ServiceApi, type ServiceDefinition } from '../serviceApi';

/** Watches a subscription's stream, to reopen it when it breaks. */
type HandleReconnect = (stream: BaseStream<unknown>) => Disposer | void;

/** The developer service's groups of methods, named as the services on the wire. */
export class DevserviceGrpcApi extends GrpcApiBase {
  readonly Favorites = this.group(FavoritesDefinition);
  readonly PlayerSearch = this.group(PlayerSearchDefinition);
  readonly IdentityService = this.group(IdentityServiceDefinition);
  readonly Friends = this.group(FriendsDefinition);
  readonly PlatformFriendsService = this.group(PlatformFriendsServiceDefinition);
  readonly PresenceService = this.group(PresenceServiceDefinition);
  readonly Block = this.group(BlockDefinition);
  readonly BlockListNotifications = this.group(BlockListNotificationsDefinition);
  readonly Invites = this.group(InvitesDefinition);
  readonly Mute = this.group(MuteDefinition);
  readonly MuteListNotifications = this.group(MuteListNotificationsDefinition);
  readonly PartyService = this.withEvents(this.group(PartyServiceDefinition), {
    subscribeToPartyChanged: 'onPartyChanged',
    subscribeLeaderChanged: 'onLeaderChanged',
    subscribeMemberKicked: 'onMemberKicked',
    subscribeMemberLeft: 'onMemberLeft',
    subscribeMemberJoined: 'onMemberJoined',
    subscribeCreatePartySupported: 'onCreatePartySupportedChanged',
  });
  readonly RecentlyMetService = this.withEvents(this.group(RecentlyMetServiceDefinition), {
    subscribeToRecentlyMetSupportedChanged: 'onRecentlyMetSupportedChanged',
  });
  readonly FriendListNotifications = this.group(FriendListNotificationsDefinition);
  readonly DeepLinkService = this.withEvents(this.group(DeepLinkServiceDefinition), {
    subscribeToCrossPlayStatusChanged: 'onCrossPlayStatusChanged',
  });
  readonly PlayerCardService = this.group(PlayerCardServiceDefinition);
  readonly CrossplayVendraService = this.group(CrossplayVendraServiceDefinition);
  readonly FriendsNotificationsService = this.group(FriendsNotificationsServiceDefinition);
  readonly ReaderService = this.group(ReaderServiceDefinition);
  readonly GameInviteService = this.group(GameInviteServiceDefinition);
  readonly VRKService = this.group(VRKServiceDefinition);

  constructor(
    readonly grpcClient: GrpcWebWrapper,
    grpcMetadata?: CallHeaders,
    readonly handleReconnectOnError?: HandleReconnect,
  ) {
    super(grpcMetadata);
  }

  private group<D extends ServiceDefinition>(definition: D): ServiceApi<D> {
    return createServiceApi(this, () => this.grpcClient, definition);
  }

  /**
   * Turns streaming methods into subscriptions that deliver through an event of the group. Ending a
   * subscription closes its stream.
   */
  private withEvents<Api extends object, const Events extends Partial<Record<keyof Api, string>>>(
    api: Api,
    events: Events,
  ): WithEvents<Api, Events> {
    const members = Object.entries<string>(events as Record<string, string>).flatMap(
      ([method, eventName]) => {
        const event = new SimpleEvent<unknown>();
        const open = api[method as keyof Api] as (request: unknown) => BaseStream<unknown>;
        const subscribe = (request: unknown): Disposer => {
          const stream = open(request);
          const unsubscribe = stream.data.subscribe((item) => event.trigger(item));
          const stopReconnecting = this.handleReconnectOnError?.(stream);
          stream.start();
          return () => {
            unsubscribe();
            stopReconnecting?.();
            stream.close();
          };
        };
        return [
          [eventName, event],
          [method, subscribe],
        ];
      },
    );
    return { ...api, ...Object.fromEntries(members) } as WithEvents<Api, Events>;
  }
}

type Item<Method> = Method extends (request: never) => BaseStream<infer T> ? T : never;
type Request<Method> = Method extends (request: infer T) => unknown ? T : never;

type WithEvents<Api, Events> = Omit<Api, keyof Events> & {
  readonly [M in keyof Events & keyof Api as Events[M] & string]: SimpleEvent<Item<Api[M]>>;
} & {
  readonly [M in keyof Events & keyof Api]: (request: Request<Api[M]>) => Disposer;
};
