/*
 * Lets the user pick friends and leads on to a chat. Without the group feature a tap on a friend
 * opens the chat at once. With it, a tap adds or removes the friend in usePickedFriends, and the
 * button in the footer starts the chat.
 */
import { toTovakPlayerIdWithoutPresence } from '#/data/playerIdentity';
import { FeatureId, useIsFeatureEnabled } from '#/device/featureToggles';
import { __ } from '#/i18n/translate';
import { useGlobalNavigateToChat } from '#/overlays/navigateToChat';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { GroupChatFriendPickerSubtitle } from '../groups/GroupChatFriendPickerSubtitle';
import { GROUP_CHAT_CREATE_MAX_MEMBERS } from '../groups/groupConversations';
import { StartChatButton } from '../groups/StartChatButton';
import { usePickedFriends } from '../groups/usePickedFriends';
import { FriendPickerSheet } from './FriendPickerSheet';

/** Leads to the chat with the friend who is picked, or with several where groups can chat. */
export function ChatCreateSheet() {
  const navigateToChat = useGlobalNavigateToChat();
  const openChat = ({ tovakPlayerId }: TovakPlayer) =>
    navigateToChat(toTovakPlayerIdWithoutPresence(tovakPlayerId));
  // This and the feature check are hooks, so they stay above the early return. The maximum is 15,
  // which is the group size of 16 less the user.
  const { picked, pickedIds, isPicked, toggle } = usePickedFriends(GROUP_CHAT_CREATE_MAX_MEMBERS);
  const isGroupChatEnabled = useIsFeatureEnabled(FeatureId.GroupChat);
  const title = __('TOVAK-MOBILE_CHAT_NEW-CHAT_TITLE');
  if (!isGroupChatEnabled) return <FriendPickerSheet title={title} onSelect={openChat} />;

  // With one friend picked, others is empty and the button gets a handler that opens the direct
  // chat. With two or more it gets undefined and creates a group from pickedIds.
  const [friend, ...others] = picked;
  return (
    <FriendPickerSheet
      title={title}
      subtitleElement={
        <GroupChatFriendPickerSubtitle
          selectedCount={picked.length}
          maxMembers={GROUP_CHAT_CREATE_MAX_MEMBERS}
        />
      }
      onSelect={toggle}
      isSelected={isPicked}
      footer={
        <StartChatButton
          playerIds={pickedIds}
          onStartDirectConversation={friend && others.length === 0 ? () => openChat(friend) : undefined}
        />
      }
    />
  );
}
