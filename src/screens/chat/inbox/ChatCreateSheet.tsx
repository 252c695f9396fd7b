import { toTovakPlayerIdWithoutPresence } from '#/data/playerIdentity';
import { __ } from '#/i18n/translate';
import { useGlobalNavigateToChat } from '#/overlays/navigateToChat';
import { FriendPickerSheet } from './FriendPickerSheet';

/** Leads to the chat with the friend who is picked. */
export function ChatCreateSheet() {
  const navigateToChat = useGlobalNavigateToChat();
  return (
    <FriendPickerSheet
      title={__('TOVAK-MOBILE_CHAT_NEW-CHAT_TITLE')}
      onSelect={({ tovakPlayerId }) => navigateToChat(toTovakPlayerIdWithoutPresence(tovakPlayerId))}
    />
  );
}
