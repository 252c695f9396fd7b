/*
 * Lists invitations to groups and, below them, the groups of the user, both read from one group
 * store. Gaining focus has the store fetch the invitations again; the list renders what the store
 * holds, and nothing while it has no data. An invitation is answered from its row through the same
 * store, and a press on a group opens its chat.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WARN_INTERNAL } from '#/base/logging';
import { ScreenName } from '#/base/routeNames';
import { toAccountPlayerId } from '#/data/playerIdentity';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { useTovakFromNow } from '#/i18n/fromNow';
import { __, __todo } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import type { GroupChatConversation } from '#/rtm/groups/GroupChatConversation';
import type { GroupInvite } from '#/rtm/groups/GroupServiceClient';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { MobileDynamicTestId } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { ChatListItemRow } from '../inbox/ChatListItemRow';
import { useGroupMembersInfo } from './groupConversations';

/** Invitations to groups, and the groups of the user. */
export const Groups = observer(function Groups() {
  const store = useGroupChatFragmentStore();
  // The callback must keep its identity, or the effect would run again at every render while the
  // screen has focus. `void` drops the promise, since an effect may return nothing but a cleanup
  // function. A failed fetch is just logged.
  useFocusEffect(
    useCallback(
      () => void store.fetchInvites().catch((error) => WARN_INTERNAL('Failed to fetch group invites', error)),
      [store],
    ),
  );
  const groups = store.get().data;
  return (
    <>
      {groups?.invites.map((invite) => (
        <GroupInviteRow key={invite.groupId} invite={invite} />
      ))}
      {groups?.conversations.map((conversation) => (
        <GroupChatListItem key={conversation.channelId} conversation={conversation} />
      ))}
    </>
  );
});

/**
 * Each row keeps its own pending answer, so replying to one invitation doesn't lock the buttons of
 * another.
 */
const GroupInviteRow = observer(function GroupInviteRow({ invite }: { invite: GroupInvite }) {
  const { inviterId, inviteTimeMs, members } = invite;
  const { coreColors } = useTheme().theme;
  const store = useGroupChatFragmentStore();
  // The name stays blank until the inviter's data is there; the rest of the row and its buttons
  // don't wait for it.
  const { data: inviter } = usePlayerInfo(toAccountPlayerId(inviterId));
  /** The answer that is on its way. */
  const [answer, setAnswer] = useState<'accept' | 'decline'>();
  // Marks the answer before waiting, which disables both buttons and shows progress on the one
  // pressed, so that accepting and declining don't overlap. Errors end here in the log and aren't
  // passed on, which is why the buttons can drop the promise.
  const send = async (next: 'accept' | 'decline') => {
    setAnswer(next);
    try {
      await (next === 'accept' ? store.acceptInvite(invite) : store.declineInvite(invite));
    } catch (error) {
      WARN_INTERNAL(`Failed to ${next} group invite`, error);
    }
    // Reached after success and failure alike, as the catch doesn't throw again. After a failure
    // the buttons work once more and the user can retry.
    setAnswer(undefined);
  };
  return (
    <HStack style={[styles.invite, { backgroundColor: coreColors[CoreColor.TransparentLight100] }]}>
      <VStack gap={DimensionSpace.Smallest} style={styles.lines}>
        <Text size={TextSize.Size2}>{inviter?.displayName}</Text>
        <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
          {`${__todo('Sent you a group invitation. Members:')} ${members.join(',')}`}
        </Text>
        <HStack wrap gap={DimensionSpace.Smaller}>
          <Button
            label={__todo('Join Group')}
            size={ButtonSize.Medium}
            isLoading={answer === 'accept'}
            isDisabled={answer !== undefined}
            onPress={() => void send('accept')}
          />
          <Button
            label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_DECLINE')}
            size={ButtonSize.Medium}
            variant={ButtonVariant.Secondary}
            isLoading={answer === 'decline'}
            isDisabled={answer !== undefined}
            onPress={() => void send('decline')}
          />
        </HStack>
      </VStack>
      <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
        {useTovakFromNow(inviteTimeMs)}
      </Text>
    </HStack>
  );
});

const GroupChatListItem = observer(function GroupChatListItem({
  conversation,
}: {
  conversation: GroupChatConversation;
}) {
  const { channelId } = conversation;
  // Looked up by channel, as for the title of the chat screen, so a group goes by the same names
  // in both places.
  const people = useGroupMembersInfo(channelId);
  return (
    <ChatListItemRow
      conversation={conversation}
      testID={MobileDynamicTestId.chatListItemRow(channelId)}
      onPress={() => globalNavigate(ScreenName.GroupChat, { channelId })}
      title={
        <Text size={TextSize.Size2} numberOfLines={1}>
          {people.map(({ displayName }) => displayName).join(', ')}
        </Text>
      }
    />
  );
});

const styles = StyleSheet.create({
  invite: { alignItems: 'flex-start', padding: DimensionSpace.Medium },
  lines: { flex: 1 },
});
