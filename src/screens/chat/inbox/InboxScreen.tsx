/*
 * Shows the chat inbox as two sub-tabs, of which one is current. The current tab lives in the
 * state of the screen: its type selects the content and the highlighted chip, and its screen name
 * goes out as a page view. The chips sit in the header, set the state through a callback and read
 * the split of conversations themselves to decide on their unread dots. The screen passes no
 * conversations down to the lists, only whether the user is a patient.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { FeatureId, useIsFeatureEnabled } from '#/device/featureToggles';
import { __ } from '#/i18n/translate';
import { AccountButton } from '#/players/identity/AccountButton';
import { useTolvaGet } from '#/state';
import { usePageViewState } from '#/telemetry/pageViews';
import { type SubTab, SubTabChip, SubTabContent, SubTabNavigationBar } from '#/ui/controls/SubTabs';
import { TabScreen } from '#/ui/frames/TabScreen';
import { TestIdChipTabs, TestIdScreens } from '#/ui/testIds';
import { useIsPatient } from '../conversation/useIsPatient';
import { Groups } from '../groups/Groups';
import { CHAT_CREATE_BUTTON_ROOM, ChatCreateButton } from './ChatCreateButton';
import { ChatsListNonFriends, ChatsListWithFriends } from './ChatsLists';
import { friendsAndNonFriendsConversations } from './friendsAndNonFriendsConversations';

enum SubTabTypesInbox {
  Messages = 'messages',
  NonFriends = 'non_friends',
}

type InboxTab = SubTab<SubTabTypesInbox>;

/**
 * Both tabs are module constants, so the one held in state keeps its identity across renders and
 * the focus effect that depends on it doesn't run again without need.
 */
const messagesTab: InboxTab = { type: SubTabTypesInbox.Messages, screenName: ScreenName.InboxTabMessages };
const nonFriendsTab: InboxTab = {
  type: SubTabTypesInbox.NonFriends,
  screenName: ScreenName.InboxTabNonFriends,
};

/** The user's conversations: with friends, and with everybody else. */
export function InboxScreen() {
  const isPatient = useIsPatient();
  const isGroupChatEnabled = useIsFeatureEnabled(FeatureId.GroupChat);
  const pageViews = usePageViewState();
  const [tab, setTab] = useState(messagesTab);
  // Runs on focus and again when the tab changes while the screen is focused. Without useCallback
  // each render would hand over a new function and report another page view.
  useFocusEffect(useCallback(() => pageViews.handlePageView(tab.screenName), [pageViews, tab]));
  return (
    <TabScreen
      accountButton={<AccountButton />}
      // Each sub-tab reports a page view of its own.
      name={ScreenName.Unknown}
      title={__('TOVAK-MOBILE_INBOX_TAB_NAVIGATION')}
      testID={TestIdScreens.inbox}
      extraHeaderContent={<InboxTabs currentTabType={tab.type} onSetTab={setTab} />}
      staticFooterContent={<ChatCreateButton />}
      contentKey={tab.type}
    >
      <SubTabContent tab={SubTabTypesInbox.Messages} currentTab={tab.type}>
        {isGroupChatEnabled && <Groups />}
        <ChatsListWithFriends isPatient={isPatient} />
      </SubTabContent>
      <SubTabContent tab={SubTabTypesInbox.NonFriends} currentTab={tab.type}>
        <ChatsListNonFriends isPatient={isPatient} />
      </SubTabContent>
      <View style={styles.buttonRoom} />
    </TabScreen>
  );
}

const InboxTabs = observer(function InboxTabs(props: {
  currentTabType: SubTabTypesInbox;
  onSetTab: (tab: InboxTab) => void;
}) {
  // Both counts are undefined until the conversations are known, so no dot shows while loading.
  const { withFriends, rest } = useTolvaGet(friendsAndNonFriendsConversations);
  return (
    <SubTabNavigationBar>
      <SubTabChip
        {...props}
        tab={messagesTab}
        label={__('TOVAK-MOBILE_INBOX_TAB_ORVEL-FRIENDS')}
        showDot={Boolean(withFriends.conversationsUnread)}
        testID={TestIdChipTabs.messages}
      />
      <SubTabChip
        {...props}
        tab={nonFriendsTab}
        label={__('TOVAK-MOBILE_INBOX_TAB_OTHER-PLAYERS')}
        showDot={Boolean(rest.conversationsUnread)}
        testID={TestIdChipTabs.nonfriends}
      />
    </SubTabNavigationBar>
  );
});

/**
 * Blank space after the lists. Its height comes from the button's own module, so the two change
 * together.
 */
const styles = StyleSheet.create({ buttonRoom: { height: CHAT_CREATE_BUTTON_ROOM } });
