/*
 * Draws the round button that opens the sheet for a new chat, wrapped in a coach mark for users
 * who have no chats with friends. The conversations come from shared derived state, and the
 * observer lets the coach mark follow them. They decide only about the coach mark; the button
 * itself is there in any case.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { SheetId } from '#/base/routeNames';
import { CoachMarkId } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { useTolvaGet } from '#/state';
import { CoachMark } from '#/ui/coachMarks/CoachMark';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Text } from '#/ui/primitives/Text';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ChatCreateSheet } from './ChatCreateSheet';
import { friendsAndNonFriendsConversations } from './friendsAndNonFriendsConversations';

/** What the button takes at the bottom of the screen, also with large text. */
export const CHAT_CREATE_BUTTON_ROOM = 88;

/** Starts a chat. It floats over the end of the list. */
export const ChatCreateButton = observer(function ChatCreateButton() {
  const sheet = useSheet();
  // The conversations may be undefined, which isn't equal to 0, so the coach mark waits for a list
  // that is known to be empty. Loading and a failure hold it back too.
  const { loading, error, withFriends } = useTolvaGet(friendsAndNonFriendsConversations);
  return (
    <View style={styles.area}>
      <CoachMark
        id={CoachMarkId.StartChatting}
        isReadyToShow={!loading && !error && withFriends.conversations?.length === 0}
        horizontalAlign={alignment}
        component={CoachMarkToolTipStartChatting}
      >
        <Button
          isRound
          variant={ButtonVariant.Fab}
          icon={Icons.Pen}
          accessibilityLabel={__('TOVAK-MOBILE_CHAT_NEW-CHAT_TITLE')}
          onPress={() =>
            void sheet.showSheet(SheetId.ChatCreate, () => <ChatCreateSheet />, {
              modalOptions: { enableDynamicSizing: false, snapPoints: ['90%'] },
            })
          }
        />
      </CoachMark>
    </View>
  );
});

/**
 * The same margin at the end as the padding of the area, so the coach mark lines up with the
 * button.
 */
const alignment = { start: 'auto', end: DimensionSpace.Medium } as const;

const CoachMarkToolTipStartChatting = () => (
  <Text bold size={TextSize.Size2}>
    {__('TOVAK-MOBILE_INBOX_EMPTY_START-CHAT-PROMPT')}
  </Text>
);

/**
 * The area spans the whole width, and box-none lets touches beside the button through to the list
 * below. Using start and end instead of left and right mirrors it for languages that run from
 * right to left.
 */
const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    bottom: DimensionSpace.Large,
    start: 0,
    end: 0,
    alignItems: 'flex-end',
    paddingHorizontal: DimensionSpace.Medium,
    pointerEvents: 'box-none',
  },
});
