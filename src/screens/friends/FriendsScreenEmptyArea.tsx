/*
 * Fills the friends tab when the list is empty and offers a next step. The count of console
 * friends decides which: with some, the one action leads to their screen; with none, the user can
 * look for friends or open a sheet that explains console friends. The actions come from hooks that
 * return a label and an onPress, and the two defined here report the press before they act.
 */
import { observer } from 'mobx-react-lite';
import { ScrollView, StyleSheet } from 'react-native';
import { ScreenName, TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { firstPartyFriendCountsState } from '#/social/consoleFriends/firstPartyFriends';
import { useTolvaGet } from '#/state';
import { TelemetryOption } from '#/telemetry/vocabulary';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { TestIdContainers } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { useEmptyStateReport, useFindFriendsAction } from '../discover/useFindFriendsAction';
import { useShowFirstPartyFriendsSheet } from './console/firstPartySheets';
import { PushNotificationReminder } from './PushNotificationReminder';

/** Shows who has no friends yet where to find some. */
export const FriendsScreenEmptyArea = observer(function FriendsScreenEmptyArea() {
  const findFriends = useFindFriendsAction(TabName.Friends);
  const learnMore = useLearnMoreAction();
  const bringFriends = useBringFriendsAction();
  // Body and actions are swapped together by the spread, so a text can't end up beside the wrong
  // buttons. A total of 7 gives one primary action, a total of 0 gives finding friends plus
  // learning more.
  return (
    <ScrollView
      testID={TestIdContainers.friendScreenEmpty}
      style={styles.area}
      contentContainerStyle={styles.content}
    >
      <PushNotificationReminder />
      <EmptyArea
        emptyImageAssetType={EmptyImageAssetType.FriendPlatformLogos}
        title={__('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA')}
        {...(bringFriends
          ? { body: __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_DESC'), primaryAction: bringFriends }
          : {
              body: __('TOVAK-MOBILE_FRIENDS-LIST_EMPTY_BODY-TEXT'),
              primaryAction: findFriends,
              secondaryAction: learnMore,
            })}
      />
    </ScrollView>
  );
});

function useLearnMoreAction() {
  const report = useEmptyStateReport(TabName.Friends);
  const explain = useShowFirstPartyFriendsSheet();
  return {
    label: __('TOVAK-MOBILE_RECENTLY-MET_INFO_LEARN-MORE_LINK'),
    // Reported first, then explained, so the report is sent from the empty area before the sheet
    // covers it.
    onPress: () => {
      report(TelemetryOption.LearnMore);
      explain();
    },
  };
}

/** For who has friends on a console. */
function useBringFriendsAction() {
  const report = useEmptyStateReport(TabName.Friends);
  const { total } = useTolvaGet(firstPartyFriendCountsState);
  // Undefined is the signal for the other pair of actions. The return has to stay below both
  // hooks, or their number would change between renders once the total leaves 0.
  if (total === 0) return undefined;
  return {
    label: __('TOVAK-SOCIAL_MOBILE-APP_MANAGE-1P-FRIENDS', { '%count%': String(total) }),
    // Uses the global navigation function, so no navigation object has to be passed in.
    onPress: () => {
      report(TelemetryOption.BringYourFriends);
      globalNavigate(ScreenName.FirstPartyFriends);
    },
  };
}

/**
 * flexGrow lets the content fill the height of the scroll view when it is short, and still scroll
 * when it is taller.
 */
const styles = StyleSheet.create({
  area: { flex: 1, paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Small },
  content: { flexGrow: 1 },
});
