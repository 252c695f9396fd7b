/*
 * Draws a list of direct conversations with its header, empty area, error and loading overlay.
 * Undefined conversations mean that they are still loading, an empty array that there are none.
 * Each row looks up its own player and hands avatar and title to ChatListItemRow. The overlay sits
 * beside the rows and watches the players of the first ones, so it can go away without the list
 * being drawn again.
 */
import { observer } from 'mobx-react-lite';
import { type ReactElement, useCallback, useDeferredValue } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { usePlayerInfo, usePlayerInfos } from '#/data/players/playerInfoAccessors';
import { useIsFavoriteFriend } from '#/friends/favoriteFriends';
import { globalNavigate } from '#/overlays/navigation';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import type { ChatConversation } from '#/rtm/conversations/ChatConversation';
import { type TelemetryImpression, useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { ErrorArea } from '#/ui/frames/ErrorArea';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { AnimatedContent } from '#/ui/states/AnimatedContent';
import { FullScreenLoadingOverlay } from '#/ui/states/FullScreenLoadingOverlay';
import { MobileDynamicTestId } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ChatListItemRow } from './ChatListItemRow';
import { getCounterPartId } from './friendsAndNonFriendsConversations';

interface ChatsListProps {
  /** Absent while they load. */
  conversations?: readonly ChatConversation[];
  /**
   * Replaces everything, including conversations that are already there.
   */
  error?: Error;
  /**
   * Its page and destination names also make up the test id of the loading overlay.
   */
  telemetryImpression: TelemetryImpression;
  emptyArea?: ReactElement;
  /**
   * Stands above the rows and the empty area alike, once the conversations are there.
   */
  headerContent?: ReactElement;
}

/** More than fit a phone. */
const FIRST_ROWS = 15;

/**
 * If the list mounts with 40 conversations, the first render draws 15 rows and a deferred one all
 * 40. Whether the empty area shows depends on the conversations themselves, not on the rows, which
 * may lag behind. The hooks all run before the return for an error, so their order stays the same.
 */
export function ChatsList({
  conversations,
  error,
  telemetryImpression,
  emptyArea,
  headerContent,
}: ChatsListProps) {
  useTelemetryImpressionOnFocus(telemetryImpression);
  const openChat = useCallback(
    (tovakPlayerId: string) => globalNavigate(ScreenName.Chat, { tovakPlayerId }),
    [],
  );
  // The rows of the first screen come first; the others follow without holding anything up.
  const rows = useDeferredValue(conversations, conversations?.slice(0, FIRST_ROWS));
  if (error) return <ErrorArea error={error} />;
  return (
    <>
      {conversations && (
        <>
          {headerContent}
          <AnimatedContent showContent={conversations.length > 0} emptyArea={emptyArea}>
            {rows?.map((conversation) => (
              <DirectMessageChatListItem
                key={conversation.channelId}
                conversation={conversation}
                tovakOrvelPlayerId={getCounterPartId(conversation)}
                onPress={openChat}
                testID={MobileDynamicTestId.chatListItemRow(conversation.counterPartPlayerId)}
              />
            ))}
          </AnimatedContent>
        </>
      )}
      <LoadingChats
        conversations={conversations}
        testID={`${telemetryImpression.pg_id}_${telemetryImpression.destination_name}_loading_indicator`}
      />
    </>
  );
}

/** Until the first rows can name their players. */
const LoadingChats = observer(function LoadingChats({
  conversations,
  testID,
}: Pick<ChatsListProps, 'conversations'> & { testID: string }) {
  // Asks for the players of the first rows only, and for none while there are no conversations.
  const players = usePlayerInfos(conversations?.slice(0, FIRST_ROWS).map(getCounterPartId) ?? []);
  // One known player is enough to end the loading state, even if others are still on their way.
  const isVisible = !conversations || (players.loading && players.data.length === 0);
  return <FullScreenLoadingOverlay visible={isVisible} testID={testID} style={styles.clear} />;
});

interface DirectMessageChatListItemProps {
  conversation: ChatConversation;
  /** The account of the other player. */
  tovakOrvelPlayerId: string;
  /**
   * Gets the id from the row, so one handler with a fixed identity serves the whole list. The rows
   * are memoized by observer, and a new handler on each render would redraw them all.
   */
  onPress: (tovakPlayerId: string) => void;
  testID: string;
}

const DirectMessageChatListItem = observer(function DirectMessageChatListItem({
  conversation,
  tovakOrvelPlayerId,
  onPress,
  testID,
}: DirectMessageChatListItemProps) {
  const { data: player } = usePlayerInfo(tovakOrvelPlayerId);
  const isFavorite = useIsFavoriteFriend(tovakOrvelPlayerId);
  // Without the player there is no name to show, so the row stays out until the info arrives. The
  // hooks have to stay above this return.
  if (!player) return null;
  return (
    <ChatListItemRow
      conversation={conversation}
      testID={testID}
      onPress={() => onPress(tovakOrvelPlayerId)}
      avatar={<Avatar tovakPlayerId={tovakOrvelPlayerId} size={AvatarSize.Small} />}
      title={
        <HStack gap={DimensionSpace.Smallest}>
          <Text size={TextSize.Size2} numberOfLines={2}>
            {player.displayName}
          </Text>
          {isFavorite && (
            <Icon filled name={Icons.Star} size={IconSize.Medium} color={CoreColor.YellowPrimary} />
          )}
        </HStack>
      }
    />
  );
});

/**
 * Lets the header, which may already be drawn below the overlay, show through.
 */
const styles = StyleSheet.create({ clear: { backgroundColor: 'transparent' } });
