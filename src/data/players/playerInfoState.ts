/*
 * Creates the player store and connects it to the card service. `initPlayerInfoStore` gets the
 * installer, which builds one strategy for friends and one for everyone else and sets both on the
 * store. Each answer is turned into persona records, which the updater writes to the fragments
 * and, for sign-in dates, to the common info map. The store can be read without `init`, but only
 * `init` gives it the means to fetch cards.
 */
import { type Disposer, stopAll } from '#/base/Disposers';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import type { PlayerCardService } from '#/bridge/services';
import { batchGetPlayerCardsStreamResponse } from '#/bridge/socialGraph';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { AvatarSize } from '#/proto/pelk/playercard/v1/playercard';
import { signInState, tolvaSingleton, type Tolva } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';
import {
  getOrvelPlayerIdsFromTovakPlayerIds,
  isTovakPlayerId,
  toTovakPlayerId,
  transformPlayerNetworkId,
} from '../playerIdentity';
import { reportStreamError } from '../reportStreamError';
import { runQuery } from '../runQuery';
import type { OnDemandStreamStrategyOptions } from '../strategies/OnDemandStreamStrategyExecutor';
import { transformToPlayerInfoStream, type PlayerInfo } from './PlayerInfo';
import { PlayerInfoFragmentStore, supportedPlayerInfoNetworks } from './PlayerInfoFragmentStore';
import { playerInfoFragmentUpdater, type OrvelPlayerCommonInfo } from './playerInfoUpdater';

/**
 * The store itself is made without strategies; the accessors and the installer share this one
 * instance.
 */
export const [playerInfoFragmentStoreState, usePlayerInfoFragmentStore] = tolvaSingleton({
  debugName: 'playerInfoFragmentStoreState',
  create: (tolva) => new PlayerInfoFragmentStore(tolva, { debugName: 'PlayerInfo' }),
});

export const [orvelPlayerCommonInfoState, useOrvelPlayerCommonInfoMap] = tolvaSingleton({
  debugName: 'orvelPlayerCommonInfoState',
  create: (tolva) => {
    const map = new OptimizedObservableMap<string, OrvelPlayerCommonInfo>();
    // One user's players must not show up for the next. The map is emptied in place, so strategies
    // that hold it keep a valid reference.
    tolva.get(signInState).onEnd(() => map.clear());
    return map;
  },
});

/**
 * Serves both as the method to call and as the query's debug name.
 */
type CardCall = keyof PlayerCardService;

/**
 * Both strategies send the same request and treat results alike; they differ in the method called
 * and the metric that errors are reported under.
 */
function createStrategy(
  tolva: Tolva,
  call: CardCall,
  metricName: string,
): OnDemandStreamStrategyOptions<PlayerInfo> {
  const service = tolva.get(tovakBindingsState).PlayerCardService;
  const metricClient = tolva.get(metricClientState);
  const commonInfoMap = tolva.get(orvelPlayerCommonInfoState);
  return {
    // Cards are asked for by account, so 'ORVEL|7|ORVEL' is sent as '7', and naming all supported
    // networks lets one card fill every persona. Ids of another form are filtered out. The avatar
    // sizes go small before medium because `transformToPlayerInfoList` takes the URLs by position.
    fetch: (fragmentIds) =>
      runQuery(
        () =>
          service[call]({
            playerIds: getOrvelPlayerIdsFromTovakPlayerIds(fragmentIds.filter(isTovakPlayerId)).map((id) => ({
              id,
            })),
            includeAvatars: { value: true },
            avatarSizes: [AvatarSize.AVATAR_SIZE_SMALL, AvatarSize.AVATAR_SIZE_MEDIUM],
            gameStatePersonaNamespaces: [],
            playerNetworkIds: supportedPlayerInfoNetworks.map(transformPlayerNetworkId),
          }),
        batchGetPlayerCardsStreamResponse,
        { debugName: call, transformResponse: transformToPlayerInfoStream },
      ),
    toFragmentId: toTovakPlayerId,
    // Both strategies write to the same map, so the latest sign-in counts whichever call brought
    // it.
    updater: (fragment, result) => playerInfoFragmentUpdater(fragment, result, commonInfoMap),
    batchDuration: 10,
    maxBatchSize: 200,
    onStreamError: (error) => reportStreamError(metricClient, metricName, error),
  };
}

/** Fetches player cards between `init` and `dispose`. */
class PlayerInfoInstaller {
  /**
   * Does nothing until `init` has put the real disposer here.
   */
  dispose: Disposer = () => {};

  constructor(private readonly tolva: Tolva) {}

  init(): PlayerInfoFragmentStore {
    const store = this.tolva.get(playerInfoFragmentStoreState);
    const friends = createStrategy(
      this.tolva,
      'BatchGetFriendsPlayerCards',
      'PlayerCardService.batchGetFriendsPlayerCards',
    );
    const general = createStrategy(
      this.tolva,
      'BatchGetPlayerCards',
      'PlayerCardService.batchGetPlayerCards',
    );
    // One disposer for both strategies, so they stop together.
    this.dispose = stopAll(store.setOrvelFriendsStrategy(friends), store.setGeneralStrategy(general));
    return store;
  }
}

export const [initializePlayerInfoStoreState] = tolvaSingleton({
  debugName: 'initializePlayerInfoStoreState',
  // Creating the installer fetches nothing; that takes a call to `init`.
  create: (tolva) => new PlayerInfoInstaller(tolva),
});

export function initPlayerInfoStore(tolva: Tolva): PlayerInfoFragmentStore {
  return tolva.get(initializePlayerInfoStoreState).init();
}
