import { useState } from 'react';
import { Icons } from '#/base/icons';
import { ScreenName, TabName } from '#/base/routeNames';
import { __, __skip, __todo } from '#/i18n/translate';
import { getCurrentRoute, globalNavigate, showTab } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { useErrorToast, useSuccessToast } from '#/overlays/showToast';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { useSignIn } from '#/state';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuOption } from '#/ui/rows/MenuOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { TestIdSheets } from '#/ui/testIds';

function isShowing(channelId: string): boolean {
  const params: { channelId?: string } | undefined = getCurrentRoute()?.params;
  return params?.channelId === channelId;
}

/** What else can be done about a group. */
export function GroupChatMoreSheet({ channelId }: { channelId: string }) {
  const sheet = useSheet();
  const signIn = useSignIn();
  const groups = useGroupChatFragmentStore();
  const showErrorToast = useErrorToast();
  const showSuccessToast = useSuccessToast();
  const [isDeleting, setDeleting] = useState(false);

  const goToInbox = () => {
    sheet.closeAllSheets();
    showTab(TabName.Inbox);
  };
  const viewMembers = () => {
    globalNavigate(ScreenName.ManageGroup, { channelId });
    sheet.closeAllSheets();
  };
  const leaveGroup = async () => {
    const isSameSignIn = signIn.hold();
    goToInbox();
    try {
      await groups.leaveGroup(channelId);
      if (isSameSignIn()) showSuccessToast({ title: __todo('Left group') });
    } catch {
      if (isSameSignIn()) showErrorToast();
    }
  };
  const deleteGroup = async () => {
    const isSameSignIn = signIn.hold();
    setDeleting(true);
    try {
      await groups.deleteGroup(channelId);
      // Who has moved on meanwhile stays there.
      if (isSameSignIn() && isShowing(channelId)) goToInbox();
    } catch {
      if (isSameSignIn()) showErrorToast();
    }
    setDeleting(false);
  };
  return (
    <BaseBottomSheetView testID={TestIdSheets.groupChatMore}>
      <MenuHeader title={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_TITLE')} />
      <MenuOption
        divider
        title={__todo('View and invite members')}
        icon={Icons.AddFriends}
        onPress={viewMembers}
      />
      <MenuOption divider title={__todo('Leave group')} icon={Icons.Exit} onPress={() => void leaveGroup()} />
      <MenuOption
        title={__skip('Delete group')}
        icon={Icons.X}
        isDisabled={isDeleting}
        onPress={() => void deleteGroup()}
      />
    </BaseBottomSheetView>
  );
}
