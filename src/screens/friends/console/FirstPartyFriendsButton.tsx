/*
 * Draws the row that leads from the friends list to the console friends. Title, icons and the
 * effect of a press all follow the same counts of PlayStation and Xbox friends. With at least one
 * friend the press is reported and opens their screen; with none it opens a sheet that explains
 * them.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { ScreenName, TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { firstPartyFriendCountsState } from '#/social/consoleFriends/firstPartyFriends';
import { useTolvaGet } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { NavigationButton } from '#/ui/rows/NavigationButton';
import { DimensionSpace } from '#/ui/theme/scales';
import { useShowFirstPartyFriendsSheet } from './firstPartySheets';

/**
 * With psn 2 and xbox 1 the title gives 3 friends on several platforms. With psn 3 and xbox 0 it
 * gives 3 on PlayStation. A total above 0 with no psn friends is taken to be Xbox, so a third
 * network in the total would need a case of its own here.
 */
function getTitle({ psn, xbox, total }: { psn: number; xbox: number; total: number }): string {
  if (total === 0) return __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA');
  const count = { '%numberFriends%': String(total) };
  if (psn > 0 && xbox > 0) return __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_PLATFORM_PLURAL', count);
  const platform = __(psn > 0 ? 'TOVAK-MOBILE_PLATFORMNAME_PLAYSTATION' : 'PLATFORMNAME_XBOX');
  return __('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_PLATFORM_SINGLE', { '%platformName%': platform, ...count });
}

/** Leads to the console friends who aren't friends here yet, or explains where they are. */
export const FirstPartyFriendsButton = observer(function FirstPartyFriendsButton() {
  const veskClient = useVeskClient();
  const counts = useTolvaGet(firstPartyFriendCountsState);
  const explain = useShowFirstPartyFriendsSheet();
  // The report goes out before the navigation, and just on this path: the press that opens the
  // sheet isn't reported here.
  const showThem = () => {
    triggerTelemetryMessage(veskClient, {
      pg_id: screenNameTelemetry[TabName.Friends],
      destination_name: TelemetryDestination.MoreFriends,
      msg_id: TelemetryDestination.MoreFriends,
    });
    globalNavigate(ScreenName.FirstPartyFriends);
  };
  const { psn, xbox, total } = counts;
  // Each platform's icon shows if it has friends, and both show when nobody is there. The
  // conditions are comparisons, not bare counts, so they yield false rather than a 0, which React
  // Native can't draw outside a Text.
  return (
    <NavigationButton
      title={getTitle(counts)}
      startIcons={
        <HStack gap={DimensionSpace.Smallest} style={{ flexShrink: 0 }}>
          {(psn > 0 || total === 0) && <Icon name={Icons.Playstation} size={IconSize.MediumLarge} />}
          {(xbox > 0 || total === 0) && <Icon name={Icons.Xbox} size={IconSize.MediumLarge} />}
        </HStack>
      }
      onPress={total > 0 ? showThem : explain}
    />
  );
});
