import { StyleSheet } from 'react-native';
import { FadeIn } from '#/ui/primitives/FadeIn';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { DateLabel } from '../messages/messageDates';

export function ChatTimeDivider({ data, showAnimation }: { data: DateLabel; showAnimation: boolean }) {
  const divider = (
    <HStack gap={DimensionSpace.Smallest} style={styles.row}>
      {data.title ? (
        <Text bold size={TextSize.Size3} color={CoreColor.TextIconShade}>
          {data.title}
        </Text>
      ) : null}
      <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
        {data.date}
      </Text>
    </HStack>
  );
  return showAnimation ? <FadeIn>{divider}</FadeIn> : divider;
}

const styles = StyleSheet.create({
  row: { justifyContent: 'center', paddingVertical: DimensionSpace.Small },
});
