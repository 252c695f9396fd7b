/*
 * Shows the display name of a message's author in one small line, looked up by player id.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { TovakMessage } from '../messages/TovakMessage';

/** Who wrote the message, above it. */
export const ChatMessageSenderInfo = observer(function ChatMessageSenderInfo({
  message,
}: {
  message: TovakMessage;
}) {
  const { data: sender } = usePlayerInfo(message.tovakPlayerId);
  // Without player data the line is left out altogether, margin included, and takes its room once
  // the name is there.
  if (!sender) return null;
  return (
    <Text size={TextSize.Size4} color={CoreColor.TextIconShade} numberOfLines={1} style={styles.name}>
      {sender.displayName}
    </Text>
  );
});

const styles = StyleSheet.create({ name: { marginBottom: DimensionSpace.Micro } });
