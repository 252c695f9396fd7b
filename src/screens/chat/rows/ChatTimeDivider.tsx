/*
 * Shows a centred date line whose wording, such as "Today", is worked out again from the same
 * timeMs at each midnight while it is mounted.
 */
import { useEffect, useReducer } from 'react';
import { StyleSheet } from 'react-native';
import { dateLibrary } from '#/i18n/dateLibrary';
import { FadeIn } from '#/ui/primitives/FadeIn';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { type DateLabel, getFormattedDate } from '../messages/messageDates';

/** Stays right in a chat that is open when the day ends. */
function useFormattedDate(timeMs: number): DateLabel {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  // Without a dependency list this runs after every render, so the redraw at midnight also sets
  // the timer for the next one, and the earlier timer is cleared first. At 22:00 the wait is two
  // hours, 7,200,000 ms.
  useEffect(() => {
    const now = dateLibrary();
    const timer = setTimeout(redraw, now.add(1, 'day').startOf('day').diff(now));
    return () => clearTimeout(timer);
  });
  return getFormattedDate(dateLibrary(timeMs));
}

export function ChatTimeDivider({ timeMs, showAnimation }: { timeMs: number; showAnimation: boolean }) {
  // The title can be empty, in which case the date stands alone.
  const { title, date } = useFormattedDate(timeMs);
  const divider = (
    <HStack gap={DimensionSpace.Smallest} style={styles.row}>
      {title ? (
        <Text bold size={TextSize.Size3} color={CoreColor.TextIconShade}>
          {title}
        </Text>
      ) : null}
      <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
        {date}
      </Text>
    </HStack>
  );
  return showAnimation ? <FadeIn>{divider}</FadeIn> : divider;
}

const styles = StyleSheet.create({
  row: { justifyContent: 'center', paddingVertical: DimensionSpace.Small },
});
