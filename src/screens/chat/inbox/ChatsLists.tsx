/*
 * Provides the two lists of the inbox, one for chats with friends and one for the rest. Both read
 * the same derived state, take their group from it and pass it to ChatsList with a telemetry
 * impression and an empty area. The second list also has a tip in its header, whose measured
 * height goes to NoChats so that the empty area can allow for it.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { ToolTipType } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { getFontScale } from '#/platform/fontScale';
import { useTolvaGet } from '#/state';
import { screenNameTelemetry, subScreenNameTelemetry } from '#/telemetry/vocabulary';
import { useComponentHeight } from '#/ui/hooks/useComponentHeight';
import { Text } from '#/ui/primitives/Text';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { DismissibleToolTip } from '#/ui/tooltips/ToolTip';
import { useTooltipStatus } from '#/ui/tooltips/useTooltipStatus';
import { ChatsList } from './ChatsList';
import {
  type ConversationGroup,
  friendsAndNonFriendsConversations,
} from './friendsAndNonFriendsConversations';

interface ListProps {
  /** Failures aren't told yet. */
  isPatient: boolean;
}

export const ChatsListWithFriends = observer(function ChatsListWithFriends({ isPatient }: ListProps) {
  // There is one error for both groups, so once isPatient is false a failure takes the place of
  // both lists.
  const { withFriends, error } = useTolvaGet(friendsAndNonFriendsConversations);
  return (
    <ChatsList
      conversations={withFriends.conversations}
      error={isPatient ? undefined : error}
      telemetryImpression={getImpression(ScreenName.InboxTabMessages, withFriends)}
      emptyArea={
        <NoChats
          illustration={EmptyImageAssetType.FriendChat}
          title={__('TOVAK-MOBILE_CHAT_LIST_EMPTY-STATE_TITLE')}
          body={__('TOVAK-MOBILE_INBOX_EMPTY_BODY-TEXT')}
        />
      }
    />
  );
});

export const ChatsListNonFriends = observer(function ChatsListNonFriends({ isPatient }: ListProps) {
  const { rest, error } = useTolvaGet(friendsAndNonFriendsConversations);
  const [tipHeight, measureTip] = useComponentHeight();
  // A tip that was seen counts as no height. Until it is known to be seen or has been measured, no
  // empty area is passed, because its layout depends on that height and would jump.
  const { isSeen } = useTooltipStatus(ToolTipType.ChatNonFriends);
  return (
    <ChatsList
      conversations={rest.conversations}
      error={isPatient ? undefined : error}
      telemetryImpression={getImpression(ScreenName.InboxTabNonFriends, rest)}
      headerContent={
        <DismissibleToolTip
          type={ToolTipType.ChatNonFriends}
          title={__('TOVAK-MOBILE_CHAT_QUICK-MESSAGE_BANNER_TITLE')}
          description={__('TOVAK-MOBILE_CHAT_QUICK-MESSAGE_BANNER_BODY')}
          onLayout={measureTip}
          style={styles.tip}
        />
      }
      emptyArea={
        isSeen || tipHeight > 0 ? (
          <NoChats
            illustration={EmptyImageAssetType.NonFriendChat}
            title={__('TOVAK-MOBILE_CHAT_LIST_EMPTY-STATE_NONFRIENDS_TITLE')}
            body={__('TOVAK-MOBILE_INBOX_EMPTY_BODY-TEXT_NONFRIENDS')}
            tipHeight={isSeen ? 0 : tipHeight}
          />
        ) : undefined
      }
    />
  );
});

/** The lowest window that shows the illustration and all text above the button that floats there. */
const HEIGHT_WITH_ILLUSTRATION = 510;

interface NoChatsProps {
  /**
   * Left out where the window is too low for it; title and body stay.
   */
  illustration: EmptyImageAssetType;
  title: string;
  body: string;
  /** Of a tip above. */
  tipHeight?: number;
}

function NoChats({ illustration, title, body, tipHeight = 0 }: NoChatsProps) {
  // The needed height grows with the font scale, as the text does. In a window of 800 with scale 1
  // and a tip of 100, 800 - 510 - 100 leaves 190: the illustration shows and the padding is the
  // full 100. In a window of 640 only 30 are left, so the padding is 30. With scale 1.5 in the
  // window of 800 the result is 800 - 765 - 100 = -65, so there is no illustration and no padding.
  const freeHeight = useWindowDimensions().height - HEIGHT_WITH_ILLUSTRATION * getFontScale() - tipHeight;
  return (
    <EmptyArea
      emptyImageAssetType={freeHeight >= 0 ? illustration : undefined}
      title={title}
      body={body}
      // As much as the tip takes above, where there is room: that centres it on the screen.
      style={[styles.empty, { paddingBottom: Math.max(0, Math.min(tipHeight, freeHeight)) }]}
    >
      <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
        {__('TOVAK-MOBILE_CHAT_BANNER_29-RETENTION_BODY')}
      </Text>
    </EmptyArea>
  );
}

/**
 * Conversations that haven't loaded count as 0 items, the same as an empty list. The name of the
 * sub page fills three fields: destination, message id and sub page of the context.
 */
function getImpression(
  screen: ScreenName.InboxTabMessages | ScreenName.InboxTabNonFriends,
  { conversations = [], conversationsUnread }: ConversationGroup,
) {
  const subPage = subScreenNameTelemetry[screen];
  return {
    pg_id: screenNameTelemetry[screen],
    destination_name: subPage,
    msg_id: subPage,
    index: { item_index: 0, total_items: conversations.length },
    context: { total_unread: conversationsUnread, sub_pg_id: subPage },
  };
}

const styles = StyleSheet.create({
  empty: { paddingHorizontal: DimensionSpace.Medium },
  tip: { marginHorizontal: DimensionSpace.Medium, marginBottom: DimensionSpace.Smaller },
});
