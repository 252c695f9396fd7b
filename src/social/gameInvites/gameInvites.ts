import { untracked } from 'mobx';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import { GameInviteNotificationType } from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import { type Tolva, tolvaComputed, tolvaSingleton, tolvaState } from '#/state';
import { ObservableSortedItems } from '#/streams/ObservableSortedItems';
import { blockListFragmentStoreState } from '../blocking/blockList';
import {
  type GameInviteItem,
  type GameInviteNotification,
  sortByCreatedTimestamp,
  transformGameInvite,
} from './GameInvite';

type GameInvites = ObservableSortedItems<string, GameInviteItem>;

/** The latest invite of each player who sent the user one, by the sender's `tovakPlayerId`. */
export class GameInvitesFragmentStore extends SingletonFragmentStore<GameInvites> {
  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'gameInvites' });
  }

  /** The invites could not be had. It shows when that goes on, unless some are known. */
  fail(error: Error): void {
    const fragment = this.get();
    if (!untracked(() => fragment.data)) fragment.update({ error });
  }

  /** The invites by now; from the first call on the store has data. */
  getOrCreateGameInvitesMap(): GameInvites {
    const fragment = this.get();
    const known = untracked(() => fragment.data);
    if (known) return known;
    const invites = new ObservableSortedItems<string, GameInviteItem>([], sortByCreatedTimestamp);
    fragment.update(loadedProps(invites));
    return invites;
  }

  /** What is told of an invite never touches a newer one of the same sender. */
  apply({ gameInvite, gameInviteNotificationType }: GameInviteNotification): void {
    const invites = this.getOrCreateGameInvitesMap();
    const invite = transformGameInvite(gameInvite);
    const { senderTovakPlayerId } = invite;
    const known = untracked(() => invites.get(senderTovakPlayerId));
    switch (gameInviteNotificationType) {
      case GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_EXISTING:
      case GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_ADDED:
      case GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_REVOKED:
        if (known && known.createdTimestampMs > invite.createdTimestampMs) return;
        invites.set(senderTovakPlayerId, invite);
        break;
      case GameInviteNotificationType.GAME_INVITE_NOTIFICATION_TYPE_REMOVED:
        if (known?.gameInviteId === invite.gameInviteId) invites.delete(senderTovakPlayerId);
    }
  }

  /** Drops those of the given invites of which nothing newer has been told. */
  forget(gone: readonly GameInviteItem[]): void {
    untracked(() => {
      const { data: invites } = this.get();
      for (const invite of gone) {
        if (invites?.get(invite.senderTovakPlayerId) === invite) invites.delete(invite.senderTovakPlayerId);
      }
    });
  }

  /** Has all readers look at the clock again. */
  refresh(): void {
    this.updateFragments([this.get()], {});
  }
}

export const [gameInvitesFragmentStore, useGameInvitesStore] = tolvaSingleton({
  debugName: 'gameInvites',
  create: (tolva) => new GameInvitesFragmentStore(tolva),
});

/** Whether the block list has kept the invites waiting for too long: then nobody counts as blocked until it comes. */
export const isBlockListOverdueState = tolvaState({
  debugName: 'isBlockListOverdue',
  default: false,
  userBound: true,
});

/** The invites to list, newest first: without those of players whom the user has blocked. */
export const listedGameInvitesState = tolvaComputed<FragmentProps<readonly GameInviteItem[]>>({
  debugName: 'listedGameInvites',
  get: ({ get }) => {
    const { data, ...props } = get(gameInvitesFragmentStore).get().toProps();
    const blockList = get(blockListFragmentStoreState);
    const blocked = blockList.get();
    const isWaiting = !blocked.data && (blocked.loading || blocked.uninitialized);
    if (!data || (isWaiting && !get(isBlockListOverdueState))) return { ...props, loading: true };
    const now = Date.now();
    const listed = data
      .getSortedList()
      .filter((invite) => now < invite.purgeTimestampMs && !blockList.has(invite.senderPlayerId))
      .map((invite) => ({ tovakPlayerId: invite.senderTovakPlayerId, invite }));
    const withCards = getPlayersWithCards({ get }, { ...props, data: listed });
    return { ...withCards, data: withCards.data?.map(({ invite }) => invite) };
  },
});

/** An invite as it is by now; nothing once it was dismissed or replaced. Its readers hear of its end, too. */
export function useGameInvite({
  gameInviteId,
  senderTovakPlayerId,
}: Pick<GameInviteItem, 'gameInviteId' | 'senderTovakPlayerId'>): GameInviteItem | undefined {
  const latest = useGameInvitesStore().get().data?.get(senderTovakPlayerId);
  return latest?.gameInviteId === gameInviteId ? latest : undefined;
}
