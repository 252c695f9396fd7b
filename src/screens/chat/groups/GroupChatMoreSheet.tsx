/*
 * Offers to show a group's members, to leave the group or to delete it. Leaving goes to the inbox
 * at once and lets the request run on, whereas deleting stays until the request is done. Both
 * requests go through the same useGroupAction, whose busy flag disables the delete option.
 */
import { Icons } from '#/base/icons';
import { ScreenName, TabName } from '#/base/routeNames';
import { __, __skip, __todo } from '#/i18n/translate';
import { getCurrentRoute, globalNavigate, showTab } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { useSuccessToast } from '#/overlays/showToast';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuOption } from '#/ui/rows/MenuOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { TestIdSheets } from '#/ui/testIds';
import { useGroupAction } from './useGroupAction';

/**
 * Compares the channelId parameter and not the name of the screen, so the member screen of the
 * same group counts as showing it too. Without a route, or with one that has no such parameter,
 * the answer is false.
 */
function isShowing(channelId: string): boolean {
  const params: { channelId?: string } | undefined = getCurrentRoute()?.params;
  return params?.channelId === channelId;
}

/** What else can be done about a group. */
export function GroupChatMoreSheet({ channelId }: { channelId: string }) {
  const sheet = useSheet();
  const groups = useGroupChatFragmentStore();
  const showSuccessToast = useSuccessToast();
  const { isBusy, run } = useGroupAction();

  const goToInbox = () => {
    sheet.closeAllSheets();
    showTab(TabName.Inbox);
  };
  const viewMembers = () => {
    globalNavigate(ScreenName.ManageGroup, { channelId });
    sheet.closeAllSheets();
  };
  const leaveGroup = () => {
    // Comes before the request, so the user doesn't wait for the answer; the toast tells of it
    // later, wherever they are by then.
    goToInbox();
    void run(
      () => groups.leaveGroup(channelId),
      () => showSuccessToast({ title: __todo('Left group') }),
    );
  };
  const deleteGroup = () =>
    void run(
      () => groups.deleteGroup(channelId),
      () => {
        // Who has moved on meanwhile stays there.
        if (isShowing(channelId)) goToInbox();
      },
    );
  return (
    <BaseBottomSheetView testID={TestIdSheets.groupChatMore}>
      <MenuHeader title={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_TITLE')} />
      <MenuOption
        divider
        title={__todo('View and invite members')}
        icon={Icons.AddFriends}
        onPress={viewMembers}
      />
      <MenuOption divider title={__todo('Leave group')} icon={Icons.Exit} onPress={leaveGroup} />
      <MenuOption title={__skip('Delete group')} icon={Icons.X} isDisabled={isBusy} onPress={deleteGroup} />
    </BaseBottomSheetView>
  );
}
