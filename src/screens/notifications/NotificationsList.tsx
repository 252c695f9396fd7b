/*
 * Shows the received game invites as a list and reports a telemetry impression when its screen
 * gains focus. The invites come from listedGameInvitesState and the unread count from the seen
 * state, so the component is an observer. The same array decides on the empty area, feeds the rows
 * and gives the totals in telemetry. Nothing is marked as seen on arrival: that waits until focus
 * is lost, so the unread marks last for the visit.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { LOG_DEV } from '#/base/logging';
import { ScreenName, TabName } from '#/base/routeNames';
import { useGameInvitesSeenStatus } from '#/data/seenState/seenStates';
import { __ } from '#/i18n/translate';
import { getCurrentRoute } from '#/overlays/navigation';
import { isGameInviteExpired } from '#/social/gameInvites/GameInvite';
import { listedGameInvitesState } from '#/social/gameInvites/gameInvites';
import { useTolvaGet } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { screenNameTelemetry, subScreenNameTelemetry } from '#/telemetry/vocabulary';
import { VStack } from '#/ui/primitives/Stack';
import { LeavingRows } from '#/ui/rows/LeavingRows';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { AnimatedFragmentStorePresenter } from '#/ui/states/FragmentPresenters';
import { DimensionSpace } from '#/ui/theme/scales';
import { GameInviteListItem } from './GameInviteListItem';

/** The invites into games that the user has received. */
export const NotificationsList = observer(function NotificationsList() {
  const state = useTolvaGet(listedGameInvitesState);
  // No data counts as an empty list, so showEmptyArea is also true before the first data; the
  // presenter gets state beside it.
  const invites = state.data ?? [];
  const seenState = useGameInvitesSeenStatus();
  // The effect does nothing on focus and only returns a cleanup, which runs on blur or unmount. It
  // also runs when seenState changes identity, which would clear the marks in mid-visit.
  useFocusEffect(
    useCallback(
      () => () => {
        // Whoever looks at one invite hasn't seen the others yet.
        if (getCurrentRoute()?.name === ScreenName.GameInvite) return;
        seenState.setAllItemsAsSeen();
        LOG_DEV('Cleared unread status for game invites');
      },
      [seenState],
    ),
  );
  const subPage = subScreenNameTelemetry[ScreenName.NotificationTabNotifications];
  // Index 0 stands for the list as a whole. The rows count from 1, so the first of three invites
  // has itemIndex 1 and totalItems 3.
  useTelemetryImpressionOnFocus({
    pg_id: screenNameTelemetry[TabName.Notifications],
    destination_name: subPage,
    msg_id: subPage,
    index: { item_index: 0, total_items: invites.length },
    context: { total_unread: seenState.getUnseenCount(), sub_pg_id: subPage },
  });
  return (
    <AnimatedFragmentStorePresenter
      debugName="receivedNotifications"
      state={state}
      showEmptyArea={invites.length === 0}
      emptyArea={
        <EmptyArea
          emptyImageAssetType={EmptyImageAssetType.Notifications}
          title={__('TOVAK-MOBILE_NOTIFICATIONS_EMPTY_TITLE')}
          body={__('TOVAK-MOBILE_NOTIFICATIONS_EMPTY_DESC')}
          style={styles.empty}
        />
      }
    >
      <VStack gap={DimensionSpace.Micro}>
        <LeavingRows
          items={invites}
          keyOf={({ gameInviteId }) => gameInviteId}
          renderItem={(invite) => (
            <GameInviteListItem
              invite={invite}
              isExpired={isGameInviteExpired(invite)}
              itemIndex={invites.indexOf(invite) + 1}
              totalItems={invites.length}
            />
          )}
        />
      </VStack>
    </AnimatedFragmentStorePresenter>
  );
});

const styles = StyleSheet.create({ empty: { paddingHorizontal: DimensionSpace.Medium } });
