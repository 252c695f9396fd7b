/*
 * Shows one group's conversation by filling the shared chat screen with what is particular to
 * groups: rows of the group conversation, names as a title, a sheet with more options and a way to
 * send. The outer component does no more than key the body by channel. Title and sheet are given
 * the channel id and look up the rest themselves.
 */
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { ScreenName, SheetId } from '#/base/routeNames';
import { globalNavigate } from '#/overlays/navigation';
import type { ScreenProps } from '#/overlays/routeParams';
import { useSheet } from '#/overlays/sheetQueue';
import { useTolva } from '#/state';
import { Pressable } from '#/ui/controls/Pressable';
import { Headline } from '#/ui/primitives/Headline';
import { TextSize } from '#/ui/theme/scales';
import { useGroupReadMarker } from '../conversation/ReadMarker';
import { useConversationRows } from '../conversation/useConversationRows';
import { useSetReadOnFocusChange } from '../conversation/useSetReadOnFocusChange';
import { ChatMode } from '../response/ResponseArea';
import { ChatScreenContent } from '../screen/ChatScreenContent';
import { GroupChatMoreSheet } from './GroupChatMoreSheet';
import { useGroupConversation, useGroupMembersInfo } from './groupConversations';
import { sendGroupMessage } from './sendGroupMessage';

/** The chat of one group. */
export const GroupChatScreen = ({ route }: ScreenProps<ScreenName.GroupChat>) => (
  <GroupChatScreenBody key={route.params.channelId} {...route.params} />
);

/**
 * Another channelId is another key, so React mounts this afresh and no component state below
 * carries over from one group to the next.
 */
const GroupChatScreenBody = observer(function GroupChatScreenBody({ channelId }: { channelId: string }) {
  const tolva = useTolva();
  const sheet = useSheet();
  // Spread first into the content below, so the props written after it win over any of the same
  // name.
  const rows = useConversationRows(useGroupConversation(channelId));
  useSetReadOnFocusChange(useGroupReadMarker(), channelId);
  return (
    <ChatScreenContent
      {...rows}
      showSenders
      screenName={ScreenName.GroupChat}
      titleElement={<GroupChatTitle channelId={channelId} />}
      onMoreButtonPress={() =>
        void sheet.showSheet(SheetId.GroupChatMore, () => <GroupChatMoreSheet channelId={channelId} />)
      }
      sendMessageAction={useCallback(
        (message) => sendGroupMessage(tolva, channelId, message),
        [tolva, channelId],
      )}
      sendTypingEvent={tellNobody}
      mode={ChatMode.Freeform}
      messageDraftKey={channelId}
    />
  );
});

/** Groups don't show who is typing. */
const tellNobody = () => {};

/** Everybody's names. A press shows them all. */
const GroupChatTitle = observer(function GroupChatTitle({ channelId }: { channelId: string }) {
  // A component of its own, so changed names needn't render the whole screen again. The names
  // become one string, which the headline cuts to a single line. With nobody in the list the title
  // is empty, but its minimum height of 50 leaves room to press.
  const names = useGroupMembersInfo(channelId)
    .map(({ displayName }) => displayName)
    .join(', ');
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => globalNavigate(ScreenName.ManageGroup, { channelId })}
      style={styles.title}
    >
      <Headline center size={TextSize.Size4} numberOfLines={1}>
        {names}
      </Headline>
    </Pressable>
  );
});

const styles = StyleSheet.create({ title: { flex: 1, justifyContent: 'center', minHeight: 50 } });
