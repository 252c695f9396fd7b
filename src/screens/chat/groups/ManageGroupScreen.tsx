/*
 * Shows the people of one group in two blocks, those who have joined and those who are invited,
 * each with a title and a count. The channel id from the route selects the group. Its people and
 * its conversation are both read from the group chat store, and the observer draws the screen
 * again when they change there. The button for adding people depends on the conversation, while
 * the two blocks depend only on the ids.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __todo } from '#/i18n/translate';
import type { ScreenProps } from '#/overlays/routeParams';
import { PlayerRow } from '#/players/rows/PlayerRow';
import { useGroupChatFragmentStore } from '#/rtm/stores/chatState';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { Badge } from '#/ui/badges/Badge';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { DimensionSpace } from '#/ui/theme/scales';
import { useShowAddGroupMembersSheet } from './AddGroupMembersSheet';
import { useGroupMemberOrvelTovakPlayerIds } from './groupConversations';

/** Who has joined a group and who is invited. */
export const ManageGroupScreen = observer(function ManageGroupScreen({
  route,
}: ScreenProps<ScreenName.ManageGroup>) {
  const { channelId } = route.params;
  const { members, invitees } = useGroupMemberOrvelTovakPlayerIds(channelId);
  // Undefined both while the store has no data and when it doesn't hold this conversation. The
  // button is hidden in either case, and the ids above fall back to empty lists.
  const isOpen = useGroupChatFragmentStore().get().data?.getConversation(channelId) !== undefined;
  const showAddMembers = useShowAddGroupMembersSheet(channelId);
  return (
    <SubScreen name={ScreenName.ManageGroup} title={__todo('Manage Group')}>
      <VStack gap={DimensionSpace.Large} style={styles.content}>
        {isOpen && (
          <Button
            label={__todo('Add members')}
            icon={Icons.AddFriends}
            variant={ButtonVariant.Secondary}
            onPress={showAddMembers}
          />
        )}
        <People title={__todo('Joined')} tovakPlayerIds={members} />
        <People title={__todo('Invited')} tovakPlayerIds={invitees} />
      </VStack>
    </SubScreen>
  );
});

/**
 * An empty list draws nothing, not even its title, so a group with nobody invited has no second
 * block. The ids serve as React keys and have to be unique within one list.
 */
function People({ title, tovakPlayerIds }: { title: string; tovakPlayerIds: readonly string[] }) {
  if (tovakPlayerIds.length === 0) return null;
  return (
    <VStack gap={DimensionSpace.Medium}>
      <HStack gap={DimensionSpace.Smaller}>
        <Text bold>{title}</Text>
        <Badge count={tovakPlayerIds.length} />
      </HStack>
      {tovakPlayerIds.map((tovakPlayerId) => (
        <PlayerRow
          key={tovakPlayerId}
          tovakPlayerId={tovakPlayerId}
          telemetryDestination={TelemetryDestination.GroupMembers}
        />
      ))}
    </VStack>
  );
}

const styles = StyleSheet.create({ content: { paddingVertical: DimensionSpace.Medium } });
