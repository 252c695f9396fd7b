/*
 * Turns each item of the stream into changes of the friend, block, sent request and received
 * request stores. `apply` passes the parts of an item to their handlers in a fixed order. Requests
 * that are added or updated get listed, while their removal waits on a timer kept per player,
 * which a later notice can cancel. Received requests also wait for the player's card, and the map
 * of newest notices decides whether that wait still counts when it ends. After `dispose`, neither
 * timers nor waits change a list.
 */
import type { Disposer } from '#/base/Disposers';
import { googleTimestampToMs } from '#/base/googleTime';
import { TimeoutHandler } from '#/base/TimeoutHandler';
import { ListUpdate, type StreamNotification } from '#/bridge/socialGraph';
import { fragmentPromise } from '#/data/fragments/fragmentWaits';
import { createEntityPlayerFromResponse, toAccountPlayerId, toTovakPlayerId } from '#/data/playerIdentity';
import { getPlayerInfo } from '#/data/players/playerInfoAccessors';
import { favoriteFriendsFragmentStoreState } from '#/friends/favoriteFriends';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { type Tolva, untrackedContext } from '#/state';
import { blockListFragmentStoreState } from '../blocking/blockList';
import { transformResponseItemToFriendRequest } from '../requests/FriendRequest';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from '../requests/friendRequests';

/** How long a request stays after its end, so that a new friend is never shown as a stranger in between. */
export const FRIEND_REQUEST_DELETE_DELAY = 5000;

type Notification<Kind extends keyof StreamNotification> = NonNullable<StreamNotification[Kind]>;
/**
 * Both request handlers use this type, so a received notice has to be assignable to the sent kind.
 */
type RequestNotification = Notification<'sentInviteListNotification'>;

/**
 * A missing or different value is not present, and as removal is tested separately, such a notice
 * changes no list.
 */
const isPresent = (listUpdate?: ListUpdate) =>
  listUpdate === ListUpdate.LIST_UPDATE_ITEM_ADDED || listUpdate === ListUpdate.LIST_UPDATE_ITEM_UPDATED;

/** Applies what the server tells of the user's lists. The newest notice about a player wins. */
export class SocialNotifications {
  /**
   * Sent and received removals have separate timers because both are keyed by the same player id:
   * with one handler, a new sent request would cancel the removal of a received one.
   */
  private readonly sentDeletes = new TimeoutHandler();
  private readonly receivedDeletes = new TimeoutHandler();
  /** The newest notice about each received request. */
  private readonly receivedNotices = new Map<string, RequestNotification>();

  constructor(private readonly tolva: Tolva) {}

  readonly dispose: Disposer = () => {
    this.sentDeletes.destroy();
    this.receivedDeletes.destroy();
    // A wait for a card that ends after this finds no notice for its player, so it lists nothing.
    this.receivedNotices.clear();
  };

  apply(item: StreamNotification): void {
    // The handlers can be passed as bare functions because they are arrow properties and keep
    // their `this`.
    this.applyOne(item.friendListNotification, this.applyFriend);
    this.applyOne(item.blockListNotification, this.applyBlock);
    this.applyOne(item.sentInviteListNotification, this.applySentRequest);
    this.applyOne(item.receivedInviteListNotification, this.applyReceivedRequest);
  }

  /** Each notice fails alone. */
  private applyOne<N>(notification: N | undefined, apply: (notification: N) => void) {
    if (!notification) return;
    try {
      untrackedContext(() => apply(notification));
    } catch (error) {
      console.error('Failed to handle friends notification', error);
    }
  }

  private readonly applyFriend = ({ friend, listUpdate }: Notification<'friendListNotification'>) => {
    const orvelPlayerId = friend.entity.id.playerId.id;
    const store = this.tolva.get(orvelFriendsFragmentStoreState);
    if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_ADDED) {
      // A notice without a time counts as made now, by the device's clock. Seconds 1 and nanos 0
      // become 1000.
      const createTime = friend.createTime ? googleTimestampToMs(friend.createTime) : Date.now();
      // The sent request is removed in a callback and not right here, so the store decides when
      // the friend takes its place.
      store.addAccount(orvelPlayerId, createTime, () =>
        this.tolva.get(sentFriendRequestFragmentStoreState).remove(orvelPlayerId),
      );
    } else if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) {
      store.removeFriend(orvelPlayerId);
      const tovakPlayerId = toAccountPlayerId(orvelPlayerId);
      void this.tolva.get(favoriteFriendsFragmentStoreState).removeFavoriteFriend(tovakPlayerId, true);
    }
  };

  private readonly applyBlock = ({ blockedPlayer, listUpdate }: Notification<'blockListNotification'>) => {
    const player = createEntityPlayerFromResponse(blockedPlayer);
    const blocked = this.tolva.get(blockListFragmentStoreState);
    // Additions and removals alone matter here; an update leaves the block list as it is.
    if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_ADDED) blocked.learn(player.orvelPlayerId, player);
    if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) blocked.learn(player.orvelPlayerId);
  };

  private readonly applySentRequest = ({ friendInviteDetails, listUpdate }: RequestNotification) => {
    const request = transformResponseItemToFriendRequest(friendInviteDetails);
    const { orvelPlayerId } = request;
    const store = this.tolva.get(sentFriendRequestFragmentStoreState);
    if (isPresent(listUpdate)) {
      // Without this, a request removed and made again a second later would still vanish when the
      // first timer ran out.
      this.sentDeletes.disposeTimeout(orvelPlayerId);
      store.learn(orvelPlayerId, request);
    } else if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) {
      // Calling `learn` without a request takes the entry off the list, here 5000 ms after the
      // notice.
      this.sentDeletes.timeout(orvelPlayerId, () => store.learn(orvelPlayerId), FRIEND_REQUEST_DELETE_DELAY);
    }
  };

  private readonly applyReceivedRequest = (notice: RequestNotification) => {
    const { friendInviteDetails, listUpdate } = notice;
    const request = transformResponseItemToFriendRequest(friendInviteDetails);
    const { orvelPlayerId, sourcePlayerNetworkId: playerNetworkId } = request;
    const store = this.tolva.get(receivedFriendRequestFragmentStoreState);
    // Recorded before the kind is looked at, so that a removal also outdates an earlier notice
    // still waiting for its card. With added, removed, then the card, the added notice is no
    // longer the newest and is not listed.
    this.receivedNotices.set(orvelPlayerId, notice);
    if (isPresent(listUpdate)) {
      this.receivedDeletes.disposeTimeout(orvelPlayerId);
      const card = getPlayerInfo(this.tolva, toTovakPlayerId({ orvelPlayerId, playerNetworkId }));
      // Who is still unknown after a while is listed all the same, and shown once the card comes.
      void fragmentPromise(card).then(() => {
        // Compared by identity, not content: if an addition and an update both wait for the card,
        // just the update gets listed.
        const isNewest = this.receivedNotices.get(orvelPlayerId) === notice;
        if (isNewest) store.learn(orvelPlayerId, request);
      });
    } else if (listUpdate === ListUpdate.LIST_UPDATE_ITEM_REMOVED) {
      const remove = () => store.learn(orvelPlayerId);
      this.receivedDeletes.timeout(orvelPlayerId, remove, FRIEND_REQUEST_DELETE_DELAY);
    }
  };
}
