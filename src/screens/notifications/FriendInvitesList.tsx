/*
 * Lists the friend requests the user has received, below a link to the screen with the sent ones.
 * The requests and their seen status come from shared state, and each row is matched to its status
 * by the id from getSeenStateIdForFriendRequest. A request is marked as seen when its player's
 * card opens, and all of them are when the user leaves the list.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { LOG_DEV } from '#/base/logging';
import { ScreenName, TabName } from '#/base/routeNames';
import { useFriendInvitesSeenStatus } from '#/data/seenState/seenStates';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { getSeenStateIdForFriendRequest } from '#/social/requests/FriendRequest';
import { listedReceivedRequestsState } from '#/social/requests/friendRequests';
import { useTolvaGet } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { screenNameTelemetry, subScreenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { LinkedText } from '#/ui/controls/LinkedText';
import { VStack } from '#/ui/primitives/Stack';
import { LeavingRows } from '#/ui/rows/LeavingRows';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { AnimatedFragmentStorePresenter } from '#/ui/states/FragmentPresenters';
import { DimensionSpace } from '#/ui/theme/scales';
import { useFindFriendsAction } from '../discover/useFindFriendsAction';
import { FriendInviteRow } from './FriendInviteRow';

/** Who wants to be the user's friend, and the way to those whom the user asked. */
export const FriendInvitesList = () => (
  <>
    <LinkedText
      text={__('TOVAK-MOBILE_FRIEND-REQUESTS_HEADER_SENT-REQUESTS')}
      style={styles.link}
      onPress={() => globalNavigate(ScreenName.FriendInvitesSent)}
    />
    <ReceivedFriendInvitesList />
  </>
);

/**
 * Separate from the link above it, which therefore stays in reach whether this list is loading,
 * empty or filled.
 */
const ReceivedFriendInvitesList = observer(function ReceivedFriendInvitesList() {
  const received = useTolvaGet(listedReceivedRequestsState);
  // Without data the list counts as empty, so the length can be read below in any state.
  const requests = received.data ?? [];
  const seenState = useFriendInvitesSeenStatus();
  const findFriends = useFindFriendsAction(TabName.Notifications);
  // Nothing happens on focus: the effect only returns a cleanup, which runs on blur or unmount, so
  // the unread marks stay while the user looks at the list. The useCallback is essential. With a
  // new function on each render, the cleanup would also run on a mere rerender and clear the marks
  // too early.
  useFocusEffect(
    useCallback(
      () => () => {
        seenState.setAllItemsAsSeen();
        LOG_DEV('Cleared unread status for friend invites');
      },
      [seenState],
    ),
  );
  // Stands for the list as a whole and not for a row, hence the fixed item_index. The unread total
  // isn't zeroed by the visit itself, since the marks are cleared only on leaving.
  useTelemetryImpressionOnFocus({
    pg_id: screenNameTelemetry[TabName.Notifications],
    destination_name: TelemetryDestination.FriendInvitesReceived,
    msg_id: TelemetryDestination.FriendInvitesReceived,
    index: { item_index: 0, total_items: requests.length },
    context: {
      total_unread: seenState.getUnseenCount(),
      sub_pg_id: subScreenNameTelemetry[ScreenName.NotificationTabFriendRequests],
    },
  });
  // showEmptyArea is also true while there is no data yet, so the presenter gets the state itself
  // along with it. The seen-state id doubles as the row key, which ties the mark, the card
  // callback and the row to the same request.
  return (
    <AnimatedFragmentStorePresenter
      debugName="receivedFriendInvites"
      state={received}
      showEmptyArea={requests.length === 0}
      emptyArea={
        <EmptyArea
          emptyImageAssetType={EmptyImageAssetType.FriendRequests}
          title={__('TOVAK-MOBILE_FRIEND-REQUESTS_EMPTYSTATE_TITLE')}
          body={__('TOVAK-MOBILE_FRIEND-REQUESTS_EMPTYSTATE_BODY')}
          primaryAction={findFriends}
          style={styles.empty}
        />
      }
    >
      <VStack gap={DimensionSpace.Micro}>
        <LeavingRows
          items={requests}
          keyOf={({ request }) => getSeenStateIdForFriendRequest(request)}
          renderItem={({ tovakPlayerId, request }) => (
            <FriendInviteRow
              invite={request}
              targetTovakPlayerId={tovakPlayerId}
              telemetryDestination={TelemetryDestination.FriendInvitesReceived}
              isUnread={!seenState.isItemSeen(getSeenStateIdForFriendRequest(request))}
              onPlayerInfoOpen={() => seenState.setItemSeen(getSeenStateIdForFriendRequest(request))}
            />
          )}
        />
      </VStack>
    </AnimatedFragmentStorePresenter>
  );
});

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-end', margin: DimensionSpace.Medium },
  empty: { paddingHorizontal: DimensionSpace.Medium },
});
