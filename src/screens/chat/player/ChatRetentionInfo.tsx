import { __ } from '#/i18n/translate';
import { Divider } from '#/ui/primitives/Divider';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/** Where a conversation begins, and why not earlier. */
export const ChatRetentionInfo = () => (
  <VStack center gap={DimensionSpace.None} style={{ paddingTop: DimensionSpace.Small }}>
    <Text bold center size={TextSize.Size3}>
      {__('TOVAK-MOBILE_CHAT_BANNER_29-RETENTION_TITLE')}
    </Text>
    <Text center size={TextSize.Size3} color={CoreColor.TextIconShade}>
      {__('TOVAK-MOBILE_CHAT_BANNER_29-RETENTION_BODY')}
    </Text>
    <Divider style={{ marginTop: DimensionSpace.Medium }} />
  </VStack>
);
