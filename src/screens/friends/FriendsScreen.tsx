/*
 * Shows the friends tab: a frame with the sorting button, and within it the sectioned list or its
 * loading or empty area. The sections from useFriendsList are turned into titled list sections,
 * with the button to console friends put in after the first. Pressing a row opens the player's
 * card and reports it, and a player id left by a tapped notification opens the same card once
 * friends are loaded. The frame and the list both read isFriendsListEmptyState, so the sorting
 * button goes away under the same condition that brings the empty area.
 */
import { observer } from 'mobx-react-lite';
import { useCallback, useEffect, useMemo } from 'react';
import { View } from 'react-native';
import { Icons } from '#/base/icons';
import { SheetId, TabName } from '#/base/routeNames';
import { FriendsSection } from '#/device/AppConfigState';
import { __, type TextKey } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { getShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { AccountButton } from '#/players/identity/AccountButton';
import { FriendsSectionList, type FriendsSectionListSection } from '#/players/lists/FriendsSectionList';
import { useFriendsList } from '#/players/lists/useFriendsList';
import { FriendRow } from '#/players/rows/FriendRow';
import { usePushNotificationState } from '#/push/PushNotificationState';
import { friendsListSortOrder } from '#/social/friendsList/friendsListSortOrder';
import { friendsListState, isFriendsListEmptyState } from '#/social/friendsList/friendsListState';
import type { FriendsListSection, TovakPlayer } from '#/social/friendsList/sections';
import { useTolva, useTolvaGet } from '#/state';
import { triggerTelemetryMessage, triggerTelemetryMessageWithContext } from '#/telemetry/messages';
import { useScreenLoadTracker } from '#/telemetry/ScreenLoadTracker';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { TabScreen } from '#/ui/frames/TabScreen';
import { AfterAWhile } from '#/ui/states/AfterAWhile';
import { FragmentStatePresenter } from '#/ui/states/FragmentPresenters';
import { TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { FirstPartyFriendsButton } from './console/FirstPartyFriendsButton';
import { FriendsScreenEmptyArea } from './FriendsScreenEmptyArea';
import { FriendsScreenSkeletonLoader } from './FriendsScreenSkeletonLoader';
import { FriendsSortingSheet } from './FriendsSortingSheet';
import { PushNotificationReminder } from './PushNotificationReminder';

/**
 * The Record type demands an entry for each FriendsSection, so a new section fails to compile
 * until it gets its texts here. The undefined entry and the missing emptyTitle are allowed for,
 * and become empty strings in toListSection.
 */
const sectionTexts: Readonly<Record<FriendsSection, { title: TextKey; emptyTitle?: TextKey } | undefined>> = {
  [FriendsSection.NOT_SET]: undefined,
  [FriendsSection.ONLINE]: {
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_ONLINE',
    emptyTitle: 'TOVAK-MOBILE_FRIENDS-SECTION-ONLINE-EMPTY',
  },
  [FriendsSection.OFFLINE]: {
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_OFFLINE',
    emptyTitle: 'TOVAK-MOBILE_FRIENDS-SECTION-OFFLINE-EMPTY',
  },
  [FriendsSection.FAVORITES]: {
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_FAVORITES',
    emptyTitle: 'TOVAK-MOBILE_FRIENDS-SECTION-FAVORITE-EMPTY',
  },
  [FriendsSection.NON_FAVORITES]: {
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_FRIENDS',
    emptyTitle: 'TOVAK-MOBILE_FAVORITES-SECTION-FRIEND-EMPTY',
  },
  [FriendsSection.RECENT]: {
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_RECENT',
    emptyTitle: 'TOVAK-MOBILE_FRIENDS-SECTION-RECENT-EMPTY',
  },
  [FriendsSection.OLDER]: {
    title: 'TOVAK-MOBILE_FRIENDS_SECTION_OLDER',
    emptyTitle: 'TOVAK-MOBILE_FRIENDS-SECTION-OLD-EMPTY',
  },
  [FriendsSection.ALPHABETICAL]: { title: 'TOVAK-MOBILE_FRIENDS_SECTION_ALPHABETICAL' },
};

/**
 * Translates at call time rather than in the table above, which holds just the keys. The rows are
 * passed on as the same array.
 */
function toListSection({ section, data }: FriendsListSection): FriendsSectionListSection {
  const texts = sectionTexts[section];
  return {
    title: texts ? __(texts.title) : '',
    emptyTitle: texts?.emptyTitle ? __(texts.emptyTitle) : '',
    data,
  };
}

/**
 * A section without rows or titles that carries the button in customRender. Being one constant, it
 * keeps the same element between renders.
 */
const consoleFriends: FriendsSectionListSection = {
  title: '',
  emptyTitle: '',
  data: [],
  customRender: <FirstPartyFriendsButton />,
};

/** The way to the console friends follows the first section, whatever the order. */
function toListSections([first, ...others]: readonly FriendsListSection[] = []): FriendsSectionListSection[] {
  // Online and offline friends become online, console button, offline. With a single section the
  // button comes last. Undefined data or an empty array gives no sections, and so no button
  // either.
  return first ? [toListSection(first), consoleFriends, ...others.map(toListSection)] : [];
}

/**
 * Adds up rows, not distinct players: sections of 3 and 5 rows give 8, even if somebody stands in
 * both.
 */
const countFriends = (sections: readonly FriendsListSection[]) =>
  sections.reduce((count, { data }) => count + data.length, 0);

/**
 * One element serves both as the list's header and within the loading area, so the reminder looks
 * the same before and after loading. As a constant it also gives the list an unchanged header at
 * each render.
 */
const reminder = <PushNotificationReminder style={{ marginBottom: DimensionSpace.Medium }} />;

const loadingArea = (
  <AfterAWhile>
    <View style={{ paddingHorizontal: DimensionSpace.Medium }}>{reminder}</View>
    <FriendsScreenSkeletonLoader />
  </AfterAWhile>
);

/** Opens the card of the friend whose notification was tapped, as soon as the list is there. */
function useFriendDetailsTrigger(hasFriends: boolean) {
  // Friends and id may arrive in either order, since the effect runs again when one of them
  // changes between renders.
  const tolva = useTolva();
  const push = usePushNotificationState();
  const tovakPlayerId = push.showPlayerInfoOnStartup;
  useEffect(() => {
    // This also ends the run that follows the clearing of the id below.
    if (!hasFriends || !tovakPlayerId) return;
    getShowPlayerInfoSheet(tolva, {
      tovakPlayerId,
      telemetryInfo: { pg_id: screenNameTelemetry[TabName.Friends], destination_name: 'pn_friend_online' },
    });
    // The id is used up here. Left in place, it would open the card again the next time hasFriends
    // went from false to true.
    push.setShowPlayerInfoOnStartup(undefined);
  }, [tolva, push, hasFriends, tovakPlayerId]);
}

/** Who is around, and one press to reach them. */
export const FriendsScreen = observer(function FriendsScreen() {
  const veskClient = useVeskClient();
  const sheet = useSheet();
  // The report doesn't wait for the sheet: the promise of showSheet is dropped on purpose with
  // void.
  const openSorting = () => {
    void sheet.showSheet(SheetId.FriendsSorting, () => <FriendsSortingSheet />);
    triggerTelemetryMessage(veskClient, {
      pg_id: screenNameTelemetry[TabName.Friends],
      destination_name: 'top_bar',
      msg_id: 'top_bar',
      option: 'sort',
    });
  };

  // The hook in the iconButton condition runs at each render, whichever branch is taken, so the
  // order of hooks stays fixed. scrollDisabled leaves the scrolling to the list inside.
  return (
    <TabScreen
      accountButton={<AccountButton />}
      scrollDisabled
      name={TabName.Friends}
      title={__('TOVAK-MOBILE_FRIENDS_TAB_HEADER')}
      testID={TestIdScreens.friends}
      iconButton={
        useTolvaGet(isFriendsListEmptyState)
          ? undefined
          : {
              icon: Icons.Sort,
              accessibilityLabel: __('TOVAK-MOBILE_FRIENDS_SORTING_HEADER'),
              onPress: openSorting,
            }
      }
    >
      <Friends />
    </TabScreen>
  );
});

/** Apart from its frame, since it is drawn anew at each change of the list. */
const Friends = observer(function Friends() {
  const tolva = useTolva();
  const loadTracker = useScreenLoadTracker();
  const friends = useFriendsList();
  useFriendDetailsTrigger(friends.hasData);
  // Memoized so that the list gets the same sections while friends.data is the same, even when
  // something else redraws this component.
  const sections = useMemo(() => toListSections(friends.data), [friends.data]);

  // Starts the tracking once per tracker, not at each change of the list. The arrow function hands
  // its result to React, which would run a returned function as cleanup.
  useEffect(
    () => loadTracker.trackScreenLoadTime(TabName.Friends, friendsListState, countFriends),
    [loadTracker],
  );

  const openCard = useCallback(
    ({ tovakPlayerId, presence, telemetryInfo }: TovakPlayer) => {
      // Undefined for a friend without presence; the card and the report are both given that same
      // value.
      const tovakSessionId = presence?.tovakSessionId;
      getShowPlayerInfoSheet(tolva, { tovakPlayerId, tovakSessionId, telemetryInfo });
      triggerTelemetryMessageWithContext(tolva, tovakPlayerId, tovakSessionId, telemetryInfo);
    },
    [tolva],
  );
  // Depends on openCard, which depends on tolva alone, so renderItem keeps its identity and rows
  // aren't redrawn for a new function.
  const renderFriend = useCallback(
    ({ item }: { item: TovakPlayer }) => <FriendRow item={item} onSelect={openCard} />,
    [openCard],
  );

  // The sort order is the list's key, so choosing another order mounts a fresh list that starts at
  // the top instead of keeping a scroll offset from the old order. Both hooks within this JSX run
  // even while the loading or empty area is shown, because the elements are built here before the
  // presenter picks one.
  return (
    <FragmentStatePresenter
      debugName="friendsScreen"
      state={friends}
      showEmptyArea={useTolvaGet(isFriendsListEmptyState)}
      emptyArea={<FriendsScreenEmptyArea />}
      loadingArea={loadingArea}
    >
      <FriendsSectionList
        key={useTolvaGet(friendsListSortOrder)}
        sectionListData={sections}
        renderItem={renderFriend}
        listHeaderComponent={reminder}
      />
    </FragmentStatePresenter>
  );
});
