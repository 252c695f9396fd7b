/*
 * Tells the bridge at run time how to build each service member, since the types of TovakServices
 * are gone by then. `createService` in TovakJsBindings walks one service's entries and makes of
 * each a promise call, a stream factory, a synchronous call or an event. The kinds are computed
 * from the declared signatures, so a table that disagrees with the interfaces doesn't compile.
 */
import type { BaseStream } from '#/streams/BaseStream';
import type { TovakServices } from './services';

export type ServiceName = keyof TovakServices;

/**
 * A parameter of type `never` lets a function with any request type match, since parameters are
 * compared in reverse. What isn't a function, such as a SimpleEvent, is an event.
 */
type Kind<Member> = Member extends (request: never) => infer Answer ? KindOfCall<Answer> : 'event';
/**
 * The brackets keep a union whole: `{ isCreated: boolean } | undefined` is judged once, as neither
 * promise nor stream, and so is immediate.
 */
type KindOfCall<Answer> = [Answer] extends [Promise<unknown>]
  ? 'call'
  : [Answer] extends [Pick<BaseStream<unknown>, 'start'>]
    ? 'stream'
    : 'immediate';

/** How each member of each service works. */
export const serviceTable: {
  /**
   * A member left out is an error here too; without its entry `createService` would never build
   * it.
   */
  [S in ServiceName]: { [M in keyof TovakServices[S]]: Kind<TovakServices[S][M]> };
} = {
  Identity: {
    login: 'call',
    logout: 'call',
    getStatus: 'call',
    getTokenInfo: 'call',
    getPersonaInfo: 'call',
    userAuthenticated: 'event',
    userDeauthenticated: 'event',
    userAuthenticationRefreshing: 'event',
    userAuthenticationRefreshed: 'event',
  },
  PresenceSession: {
    hasPresenceSession: 'immediate',
    createPresence: 'call',
    partialUpdatePresence: 'call',
    detachFromPresenceSession: 'call',
    shutdownPresenceSession: 'call',
    subscribeToFriendsPresence: 'call',
    subscribeToPlayersPresence: 'call',
    unsubscribeFromPlayersPresence: 'call',
    attachToPresenceSession: 'stream',
    presenceSessionShutdown: 'event',
  },
  Friends: { ListFriends: 'call', ListMutualFriends: 'call', DeleteFriend: 'call' },
  FriendsNotificationsService: { StreamNotifications: 'stream' },
  Invites: {
    ListSentFriendInvites: 'call',
    ListReceivedFriendInvites: 'call',
    BatchSendFriendInvites: 'call',
    AcceptReceivedFriendInvite: 'call',
    DeclineReceivedFriendInvite: 'call',
    CancelSentFriendInvite: 'call',
  },
  BlockService: { ListBlockedPlayers: 'call', BlockPlayer: 'call', UnblockPlayer: 'call' },
  FavoriteFriendsService: { CreateFavoriteFriend: 'call', UnfavoriteFriend: 'call' },
  GameInvite: {
    SubscribeToReceivedGameInviteNotifications: 'stream',
    GetReceivedGameInvites: 'stream',
    RejectGameInvite: 'call',
  },
  PlayerCardService: { BatchGetPlayerCards: 'stream', BatchGetFriendsPlayerCards: 'stream' },
  PlayerSearch: { SearchPlayers: 'call' },
  Vendra: { GetProduct: 'call' },
  Notifications: {
    isNotificationServiceCreated: 'immediate',
    isDeviceRegistered: 'immediate',
    createNotificationService: 'call',
    registerDevice: 'call',
    unregisterDevice: 'call',
    setBadgeCount: 'call',
    notificationReceived: 'event',
  },
  Utilities: { changeLocale: 'call' },
};
