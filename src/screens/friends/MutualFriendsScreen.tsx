/*
 * Shows which of the user's friends are also friends of the player named in the route. Two sources
 * are loaded, the user's friends list and the mutual friends of that player, and
 * findMutualFriendRows picks from the first the rows that match the second. The presenter gets the
 * combined state of both. A press on a row opens that friend's card.
 */
import { observer } from 'mobx-react-lite';
import { useCallback, useMemo } from 'react';
import { View } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { fragmentsState } from '#/data/fragments/fragmentsState';
import { getOrvelPlayerIdsFromTovakPlayerIds, toPlayerIdentifiers } from '#/data/playerIdentity';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import type { ScreenProps } from '#/overlays/routeParams';
import { getShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { FriendsSectionList } from '#/players/lists/FriendsSectionList';
import { useFriendsList } from '#/players/lists/useFriendsList';
import { FriendRow } from '#/players/rows/FriendRow';
import type { FriendsListSection, TovakPlayer } from '#/social/friendsList/sections';
import { type MutualFriend, useMutualFriends } from '#/social/mutualFriends';
import { useTolva } from '#/state';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { FragmentStatePresenter } from '#/ui/states/FragmentPresenters';
import { DimensionSpace } from '#/ui/theme/scales';
import { FriendsScreenSkeletonLoader } from './FriendsScreenSkeletonLoader';

const name = ScreenName.MutualFriends;
/**
 * Kept at module level, so openCard needs to depend on tolva alone.
 */
const telemetryInfo = { pg_id: screenNameTelemetry[name], destination_name: 'mutual_friend' };

/** In the order of the friends list, each account once, as its first row shows it. */
export function findMutualFriendRows(
  sections: readonly FriendsListSection[] = [],
  mutualFriends: readonly MutualFriend[] = [],
): TovakPlayer[] {
  // Compared by orvelPlayerId rather than tovakPlayerId, so an account is found even when the two
  // sources know it under different tovak ids.
  const missing = new Set(
    getOrvelPlayerIdsFromTovakPlayerIds(mutualFriends.map(({ tovakPlayerId }) => tovakPlayerId)),
  );
  // Set.delete answers true just the first time, so the filter matches and removes duplicates in
  // one go. With A and B missing, rows of A, A, C and B give A (deleted), no, no, B. The set is
  // built anew for each call, so the inputs stay untouched. A mutual friend who has no row in the
  // list is left out.
  return sections
    .flatMap(({ data }) => data)
    .filter(({ tovakPlayerId }) => missing.delete(toPlayerIdentifiers(tovakPlayerId).orvelPlayerId ?? ''));
}

/** The friends whom the user shares with another player. */
export const MutualFriendsScreen = observer(function MutualFriendsScreen({
  route,
}: ScreenProps<ScreenName.MutualFriends>) {
  const tolva = useTolva();
  const { tovakPlayerId } = route.params;
  const { data: player } = usePlayerInfo(tovakPlayerId);
  const mutualFriends = useMutualFriends(tovakPlayerId);
  const friends = useFriendsList();
  // While a source has no data yet, its undefined falls back to an empty list and the result is no
  // rows. Matching walks the whole friends list, hence the memo.
  const rows = useMemo(
    () => findMutualFriendRows(friends.data, mutualFriends.data),
    [friends.data, mutualFriends.data],
  );
  const openCard = useCallback(
    (friend: TovakPlayer) =>
      getShowPlayerInfoSheet(tolva, {
        tovakPlayerId: friend.tovakPlayerId,
        tovakSessionId: friend.presence?.tovakSessionId,
        telemetryInfo,
      }),
    [tolva],
  );
  // Stable as long as tolva is, so the rows aren't redrawn for a new function at each render.
  const renderFriend = useCallback(
    ({ item }: { item: TovakPlayer }) => <FriendRow item={item} onSelect={openCard} />,
    [openCard],
  );
  const title = __('TOVAK-MOBILE_FRIEND-REQUESTS_HEADER_MUTUAL-FRIENDS');
  // The player's name heads the screen once it is known; until then the general title does, which
  // is also the title of the one section. The name isn't part of the combined state, so a slow
  // name doesn't hold back the list.
  return (
    <SubScreen skipPadding scrollDisabled name={name} title={player?.displayName ?? title}>
      <FragmentStatePresenter
        debugName="mutualFriends"
        state={fragmentsState([friends, mutualFriends])}
        loadingArea={<FriendsScreenSkeletonLoader />}
      >
        <FriendsSectionList
          sectionListData={[{ title, emptyTitle: '', data: rows }]}
          renderItem={renderFriend}
          listHeaderComponent={<View style={{ height: DimensionSpace.Medium }} />}
        />
      </FragmentStatePresenter>
    </SubScreen>
  );
});
