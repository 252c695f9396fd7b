/*
 * Offers the sort orders of the friends list as radio options in a bottom sheet. A press writes
 * the order to friendsListSortOrder, which the friends screen reads too, then stores it in the
 * app's config, closes the sheet and reports the choice. The options come from one table that
 * fixes their sequence, texts, icons and reported words.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { TabName } from '#/base/routeNames';
import { FriendsSortOrder } from '#/device/AppConfigState';
import { useAppData } from '#/device/appData';
import { __, type TextKey } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { friendsListSortOrder } from '#/social/friendsList/friendsListSortOrder';
import { useTolvaGetSet } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuRadioOption } from '#/ui/rows/MenuRadioOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { MobileDynamicTestId, TestIdSheets } from '#/ui/testIds';

/**
 * The type doubles as the React key and as part of the test id, so it has to be unique in the
 * table.
 */
interface SortOption {
  type: FriendsSortOrder;
  title: TextKey;
  icon: Icons;
  /**
   * The word sent in reports. It is kept apart from the title, so changing a title or its
   * translation doesn't alter the reports.
   */
  telemetryOption: string;
}

/**
 * The sequence here is the sequence on screen.
 */
const sortOptions: readonly SortOption[] = [
  {
    type: FriendsSortOrder.ONLINE_STATUS,
    title: 'TOVAK-MOBILE_FRIENDS_SORTING_STATUS',
    icon: Icons.Controller,
    telemetryOption: 'status',
  },
  {
    type: FriendsSortOrder.FAVORITES,
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_FAVORITES',
    icon: Icons.SortFavorite,
    telemetryOption: 'favorites',
  },
  {
    type: FriendsSortOrder.RECENCY,
    title: 'TOVAK-MOBILE_FRIENDS_SORTING_RECENCY',
    icon: Icons.SortRecency,
    telemetryOption: 'recently_added',
  },
  {
    type: FriendsSortOrder.ALPHABETICAL,
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_ALPHABETICAL',
    icon: Icons.SortAlphabetical,
    telemetryOption: 'alphabetical',
  },
];

/** The orders of the friends list. The chosen one survives a restart. */
export const FriendsSortingSheet = observer(function FriendsSortingSheet() {
  const { appConfigState } = useAppData();
  const sheet = useSheet();
  const veskClient = useVeskClient();
  const [sortOrder, setSortOrder] = useTolvaGetSet(friendsListSortOrder);

  // The shared state comes first, so the list can change without waiting for storage. Saving runs
  // on its own: its promise is dropped, and the sheet closes whether or not the write has
  // finished. Pressing the order already chosen goes through the same steps, so it is saved and
  // reported again.
  const choose = ({ type, telemetryOption }: SortOption) => {
    setSortOrder(type);
    void appConfigState.persistJsConfig({ sortFriendsOrder: type });
    sheet.closeVisibleSheet();
    triggerTelemetryMessage(veskClient, {
      pg_id: screenNameTelemetry[TabName.Friends],
      destination_name: 'sort_by',
      msg_id: 'sort_by',
      option: telemetryOption,
    });
  };

  // The selection is read from the shared state, not held in the sheet, so reopening it shows the
  // current order. The divider is left off the last option: with four options, indexes 0 to 2 have
  // one.
  return (
    <BaseBottomSheetView testID={TestIdSheets.friendsSort}>
      <MenuHeader title={__('TOVAK-MOBILE_FRIENDS_SORTING_HEADER')} />
      {sortOptions.map((option, index) => (
        <MenuRadioOption
          key={option.type}
          title={__(option.title)}
          icon={option.icon}
          isSelected={option.type === sortOrder}
          divider={index < sortOptions.length - 1}
          testID={MobileDynamicTestId.sortOptions(String(option.type))}
          onPress={() => choose(option)}
        />
      ))}
    </BaseBottomSheetView>
  );
});
