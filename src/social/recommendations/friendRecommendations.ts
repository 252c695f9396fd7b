/*
 * Keeps one shared list of recommended players and offers it to the interface without those who
 * lack a player card. The list streams in from the recommendation service once init has set the
 * fetch strategy, and the computed state derives from it. Dismissing a player and pruning the list
 * both go through the same local removal, so the list changes without a new fetch. Pruning waits
 * for answers about mutual friends first, and gives up if the sign-in has ended by then.
 */
import { untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { fragmentPromise } from '#/data/fragments/fragmentWaits';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { toEntityId, toOrvelPlayerIdentifiers } from '#/data/playerIdentity';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import { type QueryResult, runQuery } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { MobileProductId } from '#/device/productIds';
import { mapCurrentLocaleToNative } from '#/i18n/locale';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { emptyResponse } from '#/schema/fields';
import { t } from '#/schema/t';
import {
  signInState,
  type Tolva,
  tolvaComputed,
  tolvaSingleton,
  untrackedContext,
  useTolvaGet,
} from '#/state';
import { getBoundedStreamData } from '#/streams/getBoundedStreamData';
import { ValidatedStream } from '#/streams/ValidatedStream';
import { metricClientState } from '#/telemetry/metricClientState';
import { mutualFriendsFragmentStoreState } from '../mutualFriends';
import { playerState, PlayerStateActionType } from '../playerState';
import {
  deviceTypeIdToRecommendationPlatform,
  type FriendReco,
  friendRecommendationParser,
  transformFriendRecommendationsResponse,
} from './FriendReco';

/** What the engine is asked for. */
const TRIGGER_ID = '3571';

/** Players whom the user may know. */
export class FriendRecommendationsFragmentStore extends SingletonFragmentStore<readonly FriendReco[]> {
  /** Fetches them, until the returned function is called. */
  init(): Disposer {
    this.get();
    return this.setFetchStrategy(() => this.fetch());
  }

  /** Removes every entry of the player, and returns the first. */
  removeFriendRecommendation(tovakPlayerId: string): FriendReco | undefined {
    // Entries are compared by account id, while callers hold the longer player id, so it is
    // converted first.
    const { orvelPlayerId } = toOrvelPlayerIdentifiers(tovakPlayerId);
    const fragment = this.get();
    // Untracked, because an observer that calls this would otherwise depend on the very fragment
    // that is changed below.
    const { data, ...props } = untracked(() => fragment.toProps());
    const isTheirs = (reco: FriendReco) => reco.orvelPlayerId === orvelPlayerId;
    const removed = data?.find(isTheirs);
    // The filter takes out duplicates too: ines, saffi, dario, saffi becomes ines, dario. The
    // fragment's other props stay as they were, and without a match nothing is updated.
    if (removed) fragment.update({ ...props, data: data?.filter((reco) => !isTheirs(reco)) });
    return removed;
  }

  /** The player is not to be recommended again. They leave the list whatever the service answers. */
  dismissFriendRecommendation(tovakPlayerId: string): Promise<QueryResult<unknown>> {
    // Comes before the call because the removed entry holds the tracking tag to send. For a player
    // who isn't in the list, the tag is undefined and the dismissal is still sent.
    const removed = this.removeFriendRecommendation(tovakPlayerId);
    return runQuery(
      () =>
        this.service.DismissFriendRecommendation({
          entityId: toEntityId(this.user?.tokenInfo.userId),
          targetEntityId: toEntityId(toOrvelPlayerIdentifiers(tovakPlayerId).orvelPlayerId),
          recommendationTracking: { trackingTag: removed?.trackingTag },
        }),
      emptyResponse,
      { debugName: 'FriendRecommendations.DismissFriendRecommendation' },
    );
  }

  /**
   * Reads the user anew at each call, so a fetch after another sign-in asks for that user.
   */
  private fetch(): Promise<QueryResult<FriendReco[]>> {
    // Without a loaded user the fields below become undefined instead of throwing.
    const { tokenInfo, personaInfo } = this.user ?? {};
    const request = {
      entityId: toEntityId(tokenInfo?.userId),
      recommendationEngineRequest: {
        platform: personaInfo && deviceTypeIdToRecommendationPlatform[personaInfo.devicePlatformId],
        titleId: MobileProductId,
        titleIdType: 'projectid',
        locale: mapCurrentLocaleToNative(),
        triggerId: TRIGGER_ID,
        utcOffset: new Date().getTimezoneOffset(),
      },
    };
    // Messages are checked one by one as they arrive, so a malformed one doesn't cost the rest of
    // the list. The collected array is then parsed and transformed as a whole. The stream is
    // opened inside the callback, so each run of it gets a stream of its own.
    return runQuery(
      () =>
        getBoundedStreamData(
          new ValidatedStream(
            this.service.ListFriendRecommendationsStreaming(request),
            friendRecommendationParser,
          ),
          (all) => all,
        ),
      t.array(friendRecommendationParser),
      {
        debugName: 'FriendRecommendations.ListFriendRecommendationsStreaming',
        transformResponse: transformFriendRecommendationsResponse,
      },
    );
  }

  private get service() {
    return this.tolva.getUntracked(tovakGrpcApiState).FriendRecommendations;
  }

  private get user() {
    return getUser(this.tolva).data;
  }
}

export const [friendRecommendationsFragmentStore] = tolvaSingleton({
  debugName: 'friendRecommendationsFragmentStore',
  create: (tolva) => new FriendRecommendationsFragmentStore(tolva, { debugName: 'FriendRecommendations' }),
});

/** They are on for everybody. Where they weren't, the Discover tab would show whom the user met in matches. */
export const useIsFriendRecosEnabled = (): boolean => true;

/** The recommended players who can be shown. */
export const friendRecommendationsState = tolvaComputed<FragmentProps<FriendReco[]>>({
  debugName: 'friendRecommendations',
  // Passing get on lets the card lookup register its own dependencies, so the list also follows
  // cards that load later.
  get: ({ get }) => getPlayersWithCards({ get }, get(friendRecommendationsFragmentStore).get().toProps()),
});

/**
 * Searches the showable list, so a recommended player without a card gives undefined here as well.
 */
export const useFriendReco = (tovakPlayerId: string): FriendReco | undefined =>
  useTolvaGet(friendRecommendationsState).data?.find((reco) => reco.tovakPlayerId === tovakPlayerId);

/** Drops those of the given players who are strangers no more, or who turn out to share no friend with the user. */
export async function updateFriendRecoList(tolva: Tolva, recos: readonly FriendReco[]): Promise<void> {
  const store = tolva.get(friendRecommendationsFragmentStore);
  // Taken before the first wait, so that it stands for the sign-in under which the update began.
  const isCurrent = tolva.get(signInState).hold();
  // One fragment for each given player, in the same order. The loop below relies on that order to
  // pair answers with players.
  const mutualFriends = untrackedContext(() =>
    tolva.get(mutualFriendsFragmentStoreState).getByIds(recos.map(({ orvelPlayerId }) => orvelPlayerId)),
  );
  const results = await Promise.all(mutualFriends.map((fragment) => fragmentPromise(fragment)));
  // After a sign-out the answers concern a former user, so they must not touch the list.
  if (!isCurrent()) return;
  recos.forEach(({ tovakPlayerId }, index) => {
    // Read after the wait, so a request or friendship that came about meanwhile counts.
    const relation = untrackedContext(() => tolva.getItem(playerState, tovakPlayerId));
    const isKnown = relation !== undefined && relation !== PlayerStateActionType.NotFriend;
    // A failed call leaves data undefined, and undefined is not 0, so that player stays. An answer
    // that loaded with an empty list is what counts as none.
    const hasNoMutualFriends = results[index]?.data?.length === 0;
    if (!isKnown && !hasNoMutualFriends) return;
    // Somebody who is already known leaves without this event, even if they share no friend with
    // the user.
    if (!isKnown) {
      tolva
        .get(metricClientState)
        .addEvent({ eventType: 'tovak_mobile_friend_recos', message: 'no_mutual_friends' });
    }
    store.removeFriendRecommendation(tovakPlayerId);
  });
}
