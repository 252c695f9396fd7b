/*
 * Centres one line of shaded text for a route that has no screen; it takes no props and keeps no
 * state.
 */
import { __skip } from '#/i18n/translate';
import { Center } from '#/ui/primitives/Center';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { TextSize } from '#/ui/theme/scales';

/** Stands where a screen is not built yet. */
export function ComingSoon() {
  return (
    <Center>
      <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
        {__skip('This screen is not built yet.')}
      </Text>
    </Center>
  );
}
