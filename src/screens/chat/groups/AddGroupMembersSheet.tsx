/*
 * Opens a sheet in which friends are picked and then invited to a group. The sheet reads the
 * conversation from the group store, counts members and invitees alike as taken places, and gives
 * the room that is left to the hook that holds the picks. The button at its foot sends the picked
 * ids through the store and closes the sheet afterwards.
 */
import { observer } from 'mobx-react-lite';
import { useCallback, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { SheetId } from '#/base/routeNames';
import { __todo } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { useSuccessToast } from '#/overlays/showToast';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { Button } from '#/ui/controls/Button';
import { useIsMounted } from '#/ui/hooks/useIsMounted';
import { TestIdButtons } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { FriendPickerSheet } from '../inbox/FriendPickerSheet';
import { GROUP_MEMBERS_MAX_SIZE } from './groupConversations';
import { GroupChatFriendPickerSubtitle } from './GroupChatFriendPickerSubtitle';
import { useGroupAction } from './useGroupAction';
import { usePickedFriends } from './usePickedFriends';

export function useShowAddGroupMembersSheet(channelId: string): () => void {
  const sheet = useSheet();
  return useCallback(
    () =>
      void sheet.showSheet(SheetId.AddGroupMembers, () => <AddGroupMembersSheet channelId={channelId} />, {
        modalOptions: { enableDynamicSizing: false, snapPoints: ['90%'] },
      }),
    [sheet, channelId],
  );
}

/**
 * One shared list for a missing one. A new empty array at each render would change the
 * dependencies of the memo below and rebuild `people` every time.
 */
const nobody: readonly string[] = [];

/** Invites friends into a group, as long as it has room. */
const AddGroupMembersSheet = observer(function AddGroupMembersSheet({ channelId }: { channelId: string }) {
  const conversation = useGroupChatFragmentStore().get().data?.getConversation(channelId);
  const { members = nobody, invitees = nobody } = conversation ?? {};
  // These people are both counted against the maximum and excluded from the choice, so nobody is
  // offered who is already in or invited.
  const people = useMemo(() => [...members, ...invitees], [members, invitees]);
  // With 3 members and 2 invitees, the limit is the maximum less 5. While the conversation is
  // missing, `people` is empty and the limit is the full maximum, but then there is no footer
  // either, so nothing can be sent on that count.
  const { pickedIds, isPicked, toggle } = usePickedFriends(GROUP_MEMBERS_MAX_SIZE - people.length);
  return (
    <FriendPickerSheet
      title={__todo('Add members')}
      subtitleElement={
        <GroupChatFriendPickerSubtitle
          selectedCount={people.length + pickedIds.length}
          maxMembers={GROUP_MEMBERS_MAX_SIZE}
        />
      }
      excludedOrvelPlayerIds={people}
      onSelect={toggle}
      isSelected={isPicked}
      footer={conversation && <AddGroupMembersButton channelId={channelId} pickedIds={pickedIds} />}
    />
  );
});

function AddGroupMembersButton({
  channelId,
  pickedIds,
}: {
  channelId: string;
  pickedIds: readonly string[];
}) {
  const sheet = useSheet();
  const groups = useGroupChatFragmentStore();
  const showSuccessToast = useSuccessToast();
  const { isBusy, run } = useGroupAction();
  const isMounted = useIsMounted();
  const invite = () =>
    run(
      () => groups.inviteToGroup(channelId, pickedIds),
      () => {
        // The user may have closed this sheet while the request ran, and closing the visible one
        // would then hit whatever else is open. The toast doesn't depend on the sheet and is shown
        // either way.
        if (isMounted()) sheet.closeVisibleSheet();
        showSuccessToast({ title: __todo('Members added') });
      },
    );
  return (
    <Button
      label={__todo('Add members')}
      testID={TestIdButtons.addGroupMembers}
      isDisabled={pickedIds.length === 0}
      isLoading={isBusy}
      onPress={() => void invite()}
      style={styles.button}
    />
  );
}

const styles = StyleSheet.create({
  button: { marginHorizontal: DimensionSpace.Medium, marginVertical: DimensionSpace.Small },
});
