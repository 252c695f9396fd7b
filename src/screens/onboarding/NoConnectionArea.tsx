/*
 * Shows an icon and two texts about the missing connection, with nothing to press. On mounting it
 * takes the boot splash away, and it reports a telemetry impression for the screen the user was
 * on.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { bootSplash } from '#/platform/bootSplash';
import { useTolva } from '#/state';
import { useTelemetryImpression } from '#/telemetry/impressions';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Center } from '#/ui/primitives/Center';
import { Headline } from '#/ui/primitives/Headline';
import { Text } from '#/ui/primitives/Text';
import { AppBackground } from '#/ui/theme/AppBackground';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/** Stands in place of the whole app while there is no network. */
export function NoConnectionArea() {
  const tolva = useTolva();
  // The login screen, which hides the splash too, may never have been mounted, and the splash
  // would then cover this message. The void keeps the promise from being returned as the effect's
  // cleanup.
  useEffect(() => void bootSplash.hide({ fade: true }), []);
  // This area has no page of its own in telemetry, so the impression is booked as an error state
  // of the current screen.
  useTelemetryImpression({
    pg_id: getCurrentTelemetryScreen(tolva),
    destination_name: 'error_state',
    msg_id: 'no_connection',
  });
  return (
    <AppBackground>
      <Center style={styles.area}>
        <Icon center name={Icons.Orvel} size={IconSize.Max} />
        <Headline center size={TextSize.Size3}>
          {__('TOVAK-MOBILE_NO-CONNECTIVITY_TITLE')}
        </Headline>
        <Text bold center size={TextSize.Size1} color={CoreColor.TextIconShade}>
          {__('TOVAK-MOBILE_NO-CONNECTIVITY_DESC')}
        </Text>
      </Center>
    </AppBackground>
  );
}

const styles = StyleSheet.create({ area: { flex: 1, marginHorizontal: DimensionSpace.Large } });
