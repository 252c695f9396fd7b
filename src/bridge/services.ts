/*
 * Declares what the rest of the app may ask of the native side and what comes back. The return
 * type of a member decides its kind in serviceTable, and with it the way a request takes through
 * TovakJsBindings. Requests are deeply partial, so callers give just the fields they need. Answers
 * are described but not checked: `createService` casts its result to these types, and native data
 * passes through as it came.
 */
import type { SimpleEvent } from '#/base/SimpleEvent';
import type { PlayerId, StringValue } from '#/proto/common/v1/common';
import type { GetPersonaInfoResponse, GetTokenInfoResponse } from '#/proto/native/identity/identity';
import type { GetProductRequest, GetProductResponse } from '#/proto/pelk/crossplayvendra/v1/crossplayvendra';
import type * as friends from '#/proto/pelk/friends/v1/friends';
import type {
  StreamNotificationsRequest,
  StreamNotificationsResponse,
} from '#/proto/pelk/friends/v2/friends';
import type {
  BatchGetPlayerCardsRequest,
  BatchGetPlayerCardsResponse,
} from '#/proto/pelk/playercard/v1/playercard';
import type * as search from '#/proto/pelk/playersearch/grpc/search/v1/service/service';
import type * as gameInvite from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import type * as presence from '#/proto/pelk/social/presence/v1/presence';
import type * as privacy from '#/proto/pelk/social/privacy/v1/privacy';
import type { BaseStream } from '#/streams/BaseStream';

/**
 * The generated helper of the friends messages serves the requests of every service here.
 */
type DeepPartial<T> = friends.DeepPartial<T>;

/** A request or answer without fields. */
export type EmptyRecord = Record<string, never>;

/**
 * The promise makes it a `call`: it settles when a delivery with its id arrives during a tick, and
 * rejects with a NativeError if that delivery holds an error. Except for `Identity.login`, it also
 * runs under a deadline.
 */
export type Call<Request, Answer> = (request: DeepPartial<Request>) => Promise<Answer>;
/**
 * The answer is the direct return value of `callJsBindingSync`, so there is no id, deadline or
 * tick to wait for, and whatever that call throws reaches the caller at once.
 */
export type ImmediateCall<Request, Answer> = (request: DeepPartial<Request>) => Answer;
/** Answers a stream that is not started yet. */
export type StreamCall<Request, Item> = (request: DeepPartial<Request>) => BaseStream<Item>;

/** What the native sign-in says of the access token. */
export enum IdentityStatus {
  /**
   * The bridge hands on the number of a status unmapped, so these values have to equal the native
   * ones; renumbering them would misread `getStatus`.
   */
  SIGNED_OUT = 0,
  SIGNING_IN = 1,
  REFRESHING = 2,
  READY = 3,
}

/**
 * The name of this service has effects of its own: answers to calls under
 * `TovakJsBindings.Identity.` are logged as an empty object, and `login` alone is spared the
 * deadline. Renaming either here means changing those constants too.
 */
export interface IdentityService {
  /** Rejects with a message holding "onBrowserCancel()" when the person closed the sign-in page. */
  login: Call<{ bypassLoginPage: boolean }, unknown>;
  logout: Call<EmptyRecord, unknown>;
  getStatus: Call<EmptyRecord, { status: IdentityStatus }>;
  getTokenInfo: Call<EmptyRecord, GetTokenInfoResponse>;
  getPersonaInfo: Call<EmptyRecord, GetPersonaInfoResponse>;
  /**
   * The token may be missing, so a listener has to cope without it. Events don't pass through
   * `_asyncCallback`, which is what the logging bindings wrap, so this payload isn't logged there.
   */
  userAuthenticated: SimpleEvent<{ token?: string }>;
  userDeauthenticated: SimpleEvent<EmptyRecord>;
  userAuthenticationRefreshing: SimpleEvent<EmptyRecord>;
  userAuthenticationRefreshed: SimpleEvent<EmptyRecord>;
}

interface TargetPlayers {
  targetPlayerIds: PlayerId[];
}

export interface PresenceSessionService {
  hasPresenceSession: ImmediateCall<EmptyRecord, { hasSession: boolean }>;
  createPresence: Call<presence.PresenceUpdate, unknown>;
  /**
   * The update sits one level deeper than in `createPresence`, whose request is the update itself.
   */
  partialUpdatePresence: Call<{ presenceUpdate: presence.PartialPresenceUpdate }, unknown>;
  /** The native side may keep the session, and a later attach serves it again. */
  detachFromPresenceSession: Call<EmptyRecord, unknown>;
  shutdownPresenceSession: Call<EmptyRecord, unknown>;
  subscribeToFriendsPresence: Call<EmptyRecord, unknown>;
  subscribeToPlayersPresence: Call<TargetPlayers, unknown>;
  unsubscribeFromPlayersPresence: Call<TargetPlayers, unknown>;
  /**
   * Starting the stream sends the request with a stream id as second argument. Stopping it while
   * it is still registered sends `attachToPresenceSessionEnd` with that id.
   */
  attachToPresenceSession: StreamCall<EmptyRecord, presence.ConnectToPresenceSessionResponse>;
  /**
   * It belongs to the service and not to an attached stream, so listeners stay in place when a
   * stream ends.
   */
  presenceSessionShutdown: SimpleEvent<unknown>;
}

export interface FriendsService {
  /**
   * The capital first letter matters: member names go to the native side exactly as they are
   * spelled here.
   */
  ListFriends: Call<friends.ListFriendsRequest, friends.ListFriendsResponse>;
  ListMutualFriends: Call<friends.ListMutualFriendsRequest, friends.ListMutualFriendsResponse>;
  DeleteFriend: Call<friends.DeleteFriendRequest, friends.DeleteFriendResponse>;
}

export interface FriendsNotificationsService {
  StreamNotifications: StreamCall<StreamNotificationsRequest, StreamNotificationsResponse>;
}

export interface InvitesService {
  ListSentFriendInvites: Call<friends.ListSentFriendInvitesRequest, friends.ListSentFriendInvitesResponse>;
  ListReceivedFriendInvites: Call<
    friends.ListReceivedFriendInvitesRequest,
    friends.ListReceivedFriendInvitesResponse
  >;
  BatchSendFriendInvites: Call<friends.BatchSendFriendInvitesRequest, friends.BatchSendFriendInvitesResponse>;
  AcceptReceivedFriendInvite: Call<
    friends.AcceptReceivedFriendInviteRequest,
    friends.AcceptReceivedFriendInviteResponse
  >;
  DeclineReceivedFriendInvite: Call<
    friends.DeclineReceivedFriendInviteRequest,
    friends.DeclineReceivedFriendInviteResponse
  >;
  CancelSentFriendInvite: Call<friends.CancelSentFriendInviteRequest, friends.CancelSentFriendInviteResponse>;
}

export interface BlockService {
  ListBlockedPlayers: Call<privacy.ListBlockedPlayersRequest, privacy.ListBlockedPlayersResponse>;
  BlockPlayer: Call<privacy.BlockPlayerRequest, privacy.BlockPlayerResponse>;
  UnblockPlayer: Call<privacy.UnblockPlayerRequest, privacy.UnblockPlayerResponse>;
}

export interface FavoriteFriendsService {
  CreateFavoriteFriend: Call<friends.CreateFavoriteFriendRequest, friends.CreateFavoriteFriendResponse>;
  UnfavoriteFriend: Call<friends.UnfavoriteFriendRequest, friends.UnfavoriteFriendResponse>;
}

export interface GameInviteService {
  SubscribeToReceivedGameInviteNotifications: StreamCall<
    gameInvite.SubscribeToReceivedGameInviteNotificationsRequest,
    gameInvite.SubscribeToReceivedGameInviteNotificationsResponse
  >;
  /**
   * Despite its name it doesn't answer with a promise: items arrive one by one through the
   * stream's `data` until it ends or fails.
   */
  GetReceivedGameInvites: StreamCall<
    gameInvite.GetReceivedGameInvitesRequest,
    gameInvite.GetReceivedGameInvitesResponse
  >;
  RejectGameInvite: Call<gameInvite.RejectGameInviteRequest, gameInvite.RejectGameInviteResponse>;
}

export interface PlayerCardService {
  BatchGetPlayerCards: StreamCall<BatchGetPlayerCardsRequest, BatchGetPlayerCardsResponse>;
  BatchGetFriendsPlayerCards: StreamCall<BatchGetPlayerCardsRequest, BatchGetPlayerCardsResponse>;
}

/** The bridge calls `namespace` what the wire message calls `nameSpaceName`. */
export type SearchPersona = search.Persona & { namespace: StringValue | undefined };

export interface PlayerSearchService {
  /**
   * Both the answer and its `personas` may be missing, so a reader has to treat either case apart
   * from a filled list.
   */
  SearchPlayers: Call<search.SearchPlayersRequest, { personas?: SearchPersona[] } | undefined>;
}

export interface VendraService {
  GetProduct: Call<GetProductRequest, GetProductResponse>;
}

/** `extras` holds `appResumed` "true" when the person opened the app by tapping the notification. */
export interface ReceivedNotification {
  extras: Record<string, string>;
}

export interface NotificationsService {
  /**
   * `undefined` is a possible answer besides true and false, so read `isCreated` with optional
   * chaining. The same goes for `isRegistered` below.
   */
  isNotificationServiceCreated: ImmediateCall<EmptyRecord, { isCreated: boolean } | undefined>;
  isDeviceRegistered: ImmediateCall<EmptyRecord, { isRegistered: boolean } | undefined>;
  createNotificationService: Call<EmptyRecord, unknown>;
  registerDevice: Call<EmptyRecord, unknown>;
  unregisterDevice: Call<EmptyRecord, unknown>;
  /**
   * Because requests are partial, the type checker accepts a request without `badgeCount`; the
   * caller has to see to it that the number is there.
   */
  setBadgeCount: Call<{ badgeCount: number }, unknown>;
  notificationReceived: SimpleEvent<ReceivedNotification>;
}

export interface UtilitiesService {
  /** `locale` in the native form, as "en-US". */
  changeLocale: Call<{ locale: string }, unknown>;
}

/**
 * The keys are run-time names, not mere labels: `GameInvite`, and not `GameInviteService`, is what
 * the native side receives and what call names such as
 * `TovakJsBindings.GameInvite.RejectGameInvite` contain. A new service needs a key here, an entry
 * in serviceTable and a field in TovakJsBindings.
 */
export interface TovakServices {
  Identity: IdentityService;
  PresenceSession: PresenceSessionService;
  Friends: FriendsService;
  FriendsNotificationsService: FriendsNotificationsService;
  Invites: InvitesService;
  BlockService: BlockService;
  FavoriteFriendsService: FavoriteFriendsService;
  GameInvite: GameInviteService;
  PlayerCardService: PlayerCardService;
  PlayerSearch: PlayerSearchService;
  Vendra: VendraService;
  Notifications: NotificationsService;
  Utilities: UtilitiesService;
}
