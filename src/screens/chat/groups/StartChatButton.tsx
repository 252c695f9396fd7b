/*
 * Draws the button that turns a choice of players into a chat. If the caller gives a handler for a
 * direct conversation, a press runs that and nothing else. Otherwise it creates a group through
 * useGroupAction, which shows the button as loading meanwhile, and then closes the sheets and
 * opens the new group.
 */
import { StyleSheet } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { __skip } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { Button } from '#/ui/controls/Button';
import { useIsMounted } from '#/ui/hooks/useIsMounted';
import { DimensionSpace } from '#/ui/theme/scales';
import { useGroupAction } from './useGroupAction';

interface StartChatButtonProps {
  /** The accounts to invite. */
  playerIds: readonly string[];
  /** In place of making a group. */
  onStartDirectConversation?: () => void;
}

export function StartChatButton({ playerIds, onStartDirectConversation }: StartChatButtonProps) {
  const sheet = useSheet();
  const groups = useGroupChatFragmentStore();
  const { isBusy, run } = useGroupAction();
  const isMounted = useIsMounted();

  // A failed request ends as a toast inside run, which is why the press below can drop the promise
  // with void.
  const createGroup = () =>
    run(
      () => groups.createGroup(playerIds),
      ({ channelId }) => {
        // Who has closed the sheet meanwhile finds the group in the Inbox.
        if (!isMounted()) return;
        sheet.closeAllSheets();
        globalNavigate(ScreenName.GroupChat, { channelId });
      },
    );
  return (
    <Button
      label={__skip('Start chat')}
      isLoading={isBusy}
      onPress={onStartDirectConversation ?? (() => void createGroup())}
      style={styles.button}
    />
  );
}

const styles = StyleSheet.create({
  button: { marginHorizontal: DimensionSpace.Medium, marginVertical: DimensionSpace.Small },
});
