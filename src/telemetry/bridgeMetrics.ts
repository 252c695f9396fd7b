/*
 * Replaces the bridge's asynchronous entry point with one that times each call and records a
 * duration metric for the listed methods. A timer object is made before the call goes out; on the
 * answer it stops, the caller's callback runs, and the metric is added last. Resumes raise a
 * counter in the shared metric client, and comparing its value at both ends tells whether the app
 * came back during the call. Long calls leave a second event with the raw stamps and counts.
 */
import type { SimpleEvent } from '#/base/SimpleEvent';
import type { AsyncCall, TovakJsBindings } from '#/bridge/TovakJsBindings';
import { MetricTypeDuration, type MetricClient } from './MetricClient';

/**
 * The limit is inclusive: a call of 60,000 ms gets the extra event, one of 59,999 ms does not.
 */
const LONG_CALL_MS = 60_000;

/** The measured methods, by service. */
const measuredMethods: Readonly<Record<string, readonly string[]>> = {
  FavoriteFriendsService: [
    'CreateFavoriteFriend',
    'ListFavoriteFriends',
    'ListFavoriteFriendsStreaming',
    'ListFavoriteFriendsStreamingEnd',
    'UnfavoriteFriend',
    'VerifyFavoriteFriends',
  ],
  Identity: ['getPersonaInfo', 'getTokenInfo', 'getStatus', 'login', 'logout'],
  Notifications: [
    'createLocalNotification',
    'registerDevice',
    'registerForLocalNotifications',
    'unregisterDevice',
    'createNotificationService',
  ],
  PresenceSession: [
    'createPresence',
    'shutdownPresenceSession',
    'updatePresence',
    'partialUpdatePresence',
    'subscribeToPlayerPresence',
    'subscribeToPlayersPresence',
    'unsubscribeFromPlayerPresence',
    'unsubscribeFromPlayersPresence',
    'subscribeToFriendsPresence',
    'unsubscribeFromFriendsPresence',
    'getPresenceSubscriptions',
    'getDirectJoinTokens',
    'getPlayerPresence',
    'getPlayerPresenceEnd',
    'getFriendsPresence',
    'getFriendsPresenceEnd',
    'attachToPresenceSession',
    'attachToPresenceSessionEnd',
    'detachFromPresenceSession',
  ],
  BlockService: [
    'BlockPlayer',
    'UnblockPlayer',
    'BatchVerifyBlockedPlayers',
    'ListBlockedPlayers',
    'ListBlockedPlayersStreaming',
    'ListBlockedPlayersStreamingEnd',
  ],
  MuteService: [
    'MutePlayer',
    'UnmutePlayer',
    'BatchVerifyMutedPlayers',
    'ListMutedPlayers',
    'ListMutedPlayersStreaming',
    'ListMutedPlayersStreamingEnd',
  ],
  Friends: [
    'ListFriends',
    'ListFriendsStreaming',
    'ListFriendsStreamingEnd',
    'BatchVerifyFriends',
    'ListPlatformFriends',
    'ListPlatformFriendsStreaming',
    'ListPlatformFriendsStreamingEnd',
    'DeleteFriend',
    'ListMutualFriends',
  ],
  FriendsNotificationsService: ['StreamNotifications', 'StreamNotificationsEnd'],
  Invites: [
    'ListSentFriendInvites',
    'ListSentFriendInvitesStreaming',
    'ListSentFriendInvitesStreamingEnd',
    'ListReceivedFriendInvites',
    'ListReceivedFriendInvitesStreaming',
    'ListReceivedFriendInvitesStreamingEnd',
    'BatchSendFriendInvites',
    'CancelSentFriendInvite',
    'AcceptReceivedFriendInvite',
    'DeclineReceivedFriendInvite',
  ],
  GameInvite: [
    'SendGameInvite',
    'SubscribeToReceivedGameInviteNotifications',
    'SubscribeToReceivedGameInviteNotificationsEnd',
    'GetReceivedGameInvites',
    'GetReceivedGameInvitesEnd',
    'GetGameJoinTokens',
    'AcceptGameInvite',
    'RejectGameInvite',
    'RevokeGameInvites',
  ],
  Vendra: ['GetProduct', 'GetPlayerNetwork', 'GetInputMethod'],
  PlayerSearch: ['SearchPlayers'],
  PlayerCardService: [
    'BatchGetPersonas',
    'BatchGetPersonasEnd',
    'BatchGetPlayerCards',
    'BatchGetPlayerCardsEnd',
    'BatchGetFriendsPlayerCards',
    'BatchGetFriendsPlayerCardsEnd',
    'BatchGetPlayerCardsByFirstPartyIds',
    'BatchGetPlayerCardsByFirstPartyIdsEnd',
    'BatchGetFirstPartyIds',
    'BatchGetFirstPartyIdsEnd',
    'BatchGetFriendsFirstPartyIds',
    'BatchGetFriendsFirstPartyIdsEnd',
    'BatchGetPrivacySettings',
    'BatchGetPrivacySettingsEnd',
    'GetPlayerCard',
    'GetExternalPartyData',
    'GetExternalPartyDataEnd',
  ],
  InviteListNotifications: [
    'SubscribeToSentInviteListNotifications',
    'SubscribeToSentInviteListNotificationsEnd',
    'SubscribeToReceivedInviteListNotifications',
    'SubscribeToReceivedInviteListNotificationsEnd',
  ],
  Utilities: ['changeLocale'],
};

/** Full names, as "TovakJsBindings.Identity.login". */
export const MOBILE_METRICS_ALLOW_API_LIST: ReadonlySet<string> = new Set(
  Object.entries(measuredMethods).flatMap(([service, methods]) =>
    methods.map((method) => `TovakJsBindings.${service}.${method}`),
  ),
);

/** Error answers that belong to normal use and count as successes. */
const expectedErrors = new Map([
  [
    'TovakJsBindings.GameInvite.RevokeGameInvites',
    'NOT_FOUND(5) game invite not found [5] (pelk::GRpcStatusCodeError)',
  ],
  [
    'TovakJsBindings.Identity.login',
    'onBrowserCancel(): Login canceled by user. [4001] (pelk::FoundationError)',
  ],
]);

/** One measured call, from its start. */
class BindingsMetrics {
  /**
   * Set as the object is made, so the object must be created right before the call it measures.
   * This clock doesn't jump when the device's time is changed.
   */
  private readonly startTimestamp = performance.now();
  /**
   * The resume count at the start. It is a copy, since the client's own counter goes on rising
   * while the call waits.
   */
  private readonly initialBootEndCount: number;
  /**
   * Stays zero until the timer is stopped; adding the metric before that would give a negative
   * duration.
   */
  private stopTimestamp = 0;

  constructor(private readonly metricClient: MetricClient) {
    this.initialBootEndCount = metricClient.bootEndCount;
  }

  /**
   * Kept apart from `addMetric` so that the caller's callback can run between the two without
   * adding to the duration.
   */
  stopDurationTimer(): void {
    this.stopTimestamp = performance.now();
  }

  /**
   * Needs a stopped timer. A call from 1,000 to 1,005 with a resume count of 2 at both ends and no
   * message gives one `Query` event of 5 ms; with a count of 3 at the end it would be
   * `QueryResumed`.
   */
  addMetric(method: string, message?: string): void {
    const { startTimestamp, stopTimestamp, initialBootEndCount, metricClient } = this;
    const { bootEndCount } = metricClient;
    const duration = stopTimestamp - startTimestamp;
    // An absent or empty message means success, and so does the one expected message of this very
    // method. The whole text must match: the login's cancel message is an error under another
    // method, and a changed wording makes it an error for the login too.
    const isError = !!message && expectedErrors.get(method) !== message;
    metricClient.addDurationEvent(
      durationType(isError, bootEndCount > initialBootEndCount),
      duration,
      method,
      message || undefined,
    );
    // Comes in addition to the duration event above, so a call of a minute leaves two events,
    // whether it failed or not.
    if (duration >= LONG_CALL_MS) {
      metricClient.addEvent({
        metric: MetricTypeDuration.QueryDebug,
        value: method,
        duration,
        message: message || undefined,
        data: {
          prevTimestamp: startTimestamp,
          timestamp: stopTimestamp,
          prevBootCount: initialBootEndCount,
          bootCount: bootEndCount,
        },
      });
    }
  }
}

/** A call that saw the app come back to the foreground is told apart: it waited for the person, not the backend. */
function durationType(isError: boolean, wasResumed: boolean): MetricTypeDuration {
  if (isError) return wasResumed ? MetricTypeDuration.QueryResumedError : MetricTypeDuration.QueryError;
  return wasResumed ? MetricTypeDuration.QueryResumed : MetricTypeDuration.Query;
}

/** Times every asynchronous bridge call from now on. Callers see no difference. */
export function patchTovakMobileJsBindingsWithMetrics(
  bindings: TovakJsBindings,
  metricClient: MetricClient,
  onResume: SimpleEvent,
): void {
  // The count belongs to the client, so one subscription serves all calls, including those already
  // waiting. Patch a bindings object once: a second patch would wrap the wrapper and record each
  // listed call twice.
  onResume.subscribe(() => metricClient.increaseBootEndCount());

  // Taken before the property is replaced; reading it inside the wrapper would make the wrapper
  // call itself without end. It is later called without `bindings` as its receiver, so it must not
  // depend on `this`.
  const call = bindings._asyncCallback;
  const measuredCall: AsyncCall = (method, args, onDone) => {
    // Comes before the call, because construction starts the timer and notes the resume count.
    const metrics = new BindingsMetrics(metricClient);
    call(method, args, (result, error) => {
      metrics.stopDurationTimer();
      // Passes both arguments on unchanged, and before any metric work. If the callback throws, no
      // metric is added.
      onDone(result, error);
      // Unlisted methods are timed too but leave nothing. A set has no inherited keys to match, so
      // a method named "constructor" is not taken for a listed one.
      if (MOBILE_METRICS_ALLOW_API_LIST.has(method)) metrics.addMetric(method, error?.message);
    });
  };
  // Code that reads the property from now on gets the wrapper; a reference taken earlier still
  // goes straight to the bridge.
  bindings._asyncCallback = measuredCall;
}
