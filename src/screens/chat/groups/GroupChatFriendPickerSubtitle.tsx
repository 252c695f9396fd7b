/*
 * Shows a count against a maximum, as in "5/10 members", with an icon beside it. Once the maximum
 * is reached, icon and text turn yellow and the icon becomes a warning.
 */
import { Icons } from '#/base/icons';
import { __todo } from '#/i18n/translate';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

interface GroupChatFriendPickerSubtitleProps {
  selectedCount: number;
  maxMembers: number;
}

/** How many are picked of those that a group has room for. */
export function GroupChatFriendPickerSubtitle({
  selectedCount,
  maxMembers,
}: GroupChatFriendPickerSubtitleProps) {
  // A count beyond the maximum warns too: 10 of 10 and 11 of 10 are both full.
  const isFull = selectedCount >= maxMembers;
  const color = isFull ? CoreColor.YellowPrimary : CoreColor.TextIconShade;
  return (
    <HStack center gap={DimensionSpace.Smallest}>
      <Icon name={isFull ? Icons.Warning : Icons.Friends} size={IconSize.Medium} color={color} />
      <Text size={TextSize.Size2} color={color}>
        {__todo(`${selectedCount}/${maxMembers} members`)}
      </Text>
    </HStack>
  );
}
