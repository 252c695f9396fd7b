import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { __skip } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { useErrorToast } from '#/overlays/showToast';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { useSignIn } from '#/state';
import { Button } from '#/ui/controls/Button';
import { useIsMounted } from '#/ui/hooks/useIsMounted';
import { DimensionSpace } from '#/ui/theme/scales';

interface StartChatButtonProps {
  /** The accounts to invite. */
  playerIds: readonly string[];
  /** In place of making a group. */
  onStartDirectConversation?: () => void;
}

export function StartChatButton({ playerIds, onStartDirectConversation }: StartChatButtonProps) {
  const sheet = useSheet();
  const groups = useGroupChatFragmentStore();
  const showErrorToast = useErrorToast();
  const [isLoading, setLoading] = useState(false);
  const signIn = useSignIn();
  const isMounted = useIsMounted();

  const createGroup = async () => {
    const isSameSignIn = signIn.hold();
    setLoading(true);
    try {
      const { channelId } = await groups.createGroup(playerIds);
      // Who has closed the sheet meanwhile finds the group in the Inbox.
      if (!isMounted()) return;
      sheet.closeAllSheets();
      globalNavigate(ScreenName.GroupChat, { channelId });
    } catch {
      if (isSameSignIn()) showErrorToast();
    }
    setLoading(false);
  };
  return (
    <Button
      label={__skip('Start chat')}
      isLoading={isLoading}
      onPress={onStartDirectConversation ?? (() => void createGroup())}
      style={styles.button}
    />
  );
}

const styles = StyleSheet.create({
  button: { marginHorizontal: DimensionSpace.Medium, marginVertical: DimensionSpace.Small },
});
