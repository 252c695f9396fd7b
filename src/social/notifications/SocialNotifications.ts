import type { Disposer } from '#/base/Disposers';
import { TimeoutHandler } from '#/base/TimeoutHandler';
import type { Fragment } from '#/data/fragments/Fragment';
import { FragmentPatience, fragmentPromise } from '#/data/fragments/fragmentWaits';
import {
  createEntityPlayerFromResponse,
  googleTimestampToMs,
  PlayerNetworkId,
  toTovakPlayerId,
} from '#/data/playerIdentity';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { favoriteFriendsFragmentStoreState } from '#/friends/favoriteFriends';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { ListUpdate, type StreamNotification } from '#/schema/socialGraph';
import { type Tolva, untrackedContext, whenTruthy } from '#/state';
import { blockListFragmentStoreState } from '../blocking/blockList';
import { transformResponseItemToFriendRequest } from '../requests/FriendRequest';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from '../requests/friendRequests';

/** How long a request stays after its end, so that a new friend is never shown as a stranger in between. */
export const FRIEND_REQUEST_DELETE_DELAY = 5000;

type Notification<Kind extends keyof StreamNotification> = NonNullable<StreamNotification[Kind]>;
type RequestNotification = Notification<'sentInviteListNotification'>;

const isPresent = (listUpdate?: ListUpdate) =>
  listUpdate === ListUpdate.LIST_UPDATE_ITEM_ADDED || listUpdate === ListUpdate.LIST_UPDATE_ITEM_UPDATED;

/** Applies what the server tells of the user's lists. The newest notice about a player wins. */
export class SocialNotifications {
  private readonly sentDeletes = new TimeoutHandler();
  private readonly receivedDeletes = new TimeoutHandler();
  /** The newest notice about each received request. */
  private readonly receivedNotices = new Map<string, RequestNotification>();

  private isDisposed = false;

  constructor(private readonly tolva: Tolva) {}

  readonly dispose: Disposer = () => {
    this.isDisposed = true;
    this.sentDeletes.destroy();
    this.receivedDeletes.destroy();
    this.receivedNotices.clear();
  };

  apply(item: StreamNotification): void {
    const friends = this.tolva.get(orvelFriendsFragmentStoreState);
    const blocked = this.tolva.get(blockListFragmentStoreState);
    const sent = this.tolva.get(sentFriendRequestFragmentStoreState);
    const received = this.tolva.get(receivedFriendRequestFragmentStoreState);
    this.applyWhenLoaded(friends.get(), item.friendListNotification, this.applyFriend);
    this.applyWhenLoaded(blocked.get(), item.blockListNotification, this.applyBlock);
    this.applyWhenLoaded(sent.get(), item.sentInviteListNotification, this.applySentRequest);
    this.applyWhenLoaded(received.get(), item.receivedInviteListNotification, this.applyReceivedRequest);
  }

  /** Each notice fails alone, and waits for a list that is being fetched: it is newer than the answer. */
  private applyWhenLoaded<T, N>(
    fragment: Fragment<T>,
    notification: N | undefined,
    apply: (notification: N) => void | Promise<void>,
  ) {
    if (!notification) return;
    const isAtRest = () => !fragment.loading && !fragment.uninitialized;
    whenTruthy
      .promise(isAtRest, { timeout: FragmentPatience.Process })
      .catch(() => {})
      .then(() => (this.isDisposed ? undefined : untrackedContext(() => apply(notification))))
      .catch((error: unknown) => console.error('Failed to handle friends notification', error));
  }

  private readonly applyFriend = ({ friend, listUpdate }: Notification<'friendListNotification'>) => {
    const orvelPlayerId = friend.entity.id.playerId.id;
    const store = this.tolva.get(orvelFriendsFragmentStoreState);
    if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_ADDED) {
      const createTime = friend.createTime ? googleTimestampToMs(friend.createTime) : Date.now();
      store.addAccount(orvelPlayerId, createTime, () =>
        this.tolva.get(sentFriendRequestFragmentStoreState).get().data?.delete(orvelPlayerId),
      );
    } else if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) {
      store.removeFriend(orvelPlayerId);
      const tovakPlayerId = toTovakPlayerId({ orvelPlayerId, playerNetworkId: PlayerNetworkId.Orvel });
      void this.tolva.get(favoriteFriendsFragmentStoreState).removeFavoriteFriend(tovakPlayerId, true);
    }
  };

  private readonly applyBlock = ({ blockedPlayer, listUpdate }: Notification<'blockListNotification'>) => {
    const player = createEntityPlayerFromResponse(blockedPlayer);
    const blockedPlayers = this.tolva.get(blockListFragmentStoreState).get().data;
    if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_ADDED) blockedPlayers?.set(player.orvelPlayerId, player);
    if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) blockedPlayers?.delete(player.orvelPlayerId);
  };

  private readonly applySentRequest = ({ friendInviteDetails, listUpdate }: RequestNotification) => {
    const request = transformResponseItemToFriendRequest(friendInviteDetails);
    const { orvelPlayerId } = request;
    const store = this.tolva.get(sentFriendRequestFragmentStoreState);
    if (isPresent(listUpdate)) {
      this.sentDeletes.disposeTimeout(orvelPlayerId);
      store.get().data?.set(orvelPlayerId, request);
    } else if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) {
      const remove = () => store.get().data?.delete(orvelPlayerId);
      this.sentDeletes.timeout(orvelPlayerId, remove, FRIEND_REQUEST_DELETE_DELAY);
    }
  };

  private readonly applyReceivedRequest = async (notice: RequestNotification) => {
    const { friendInviteDetails, listUpdate } = notice;
    const request = transformResponseItemToFriendRequest(friendInviteDetails);
    const { orvelPlayerId, sourcePlayerNetworkId: playerNetworkId } = request;
    const store = this.tolva.get(receivedFriendRequestFragmentStoreState);
    this.receivedNotices.set(orvelPlayerId, notice);
    if (isPresent(listUpdate)) {
      this.receivedDeletes.disposeTimeout(orvelPlayerId);
      const card = await fragmentPromise(
        getPlayerInfo(this.tolva, toTovakPlayerId({ orvelPlayerId, playerNetworkId })),
      );
      const isNewest = this.receivedNotices.get(orvelPlayerId) === notice;
      if (card.data && isNewest) store.get().data?.set(orvelPlayerId, request);
    } else if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) {
      const remove = () => store.get().data?.delete(orvelPlayerId);
      this.receivedDeletes.timeout(orvelPlayerId, remove, FRIEND_REQUEST_DELETE_DELAY);
    }
  };
}
