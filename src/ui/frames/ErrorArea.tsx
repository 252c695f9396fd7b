/*
 * Shows a failure in place of what couldn't be drawn, reports it and offers a restart. It must
 * work even when the app's state was never set up, so it asks `hasExternalSingletonState` before
 * using the configurations or the telemetry client. Showing it sends the report from an effect;
 * pressing the button flushes the queued telemetry for a limited time and then restarts. Builds
 * other than the production store one also show the error's name and message, once the
 * configurations exist.
 */
import { useEffect } from 'react';
import { Image, StyleSheet } from 'react-native';
import errorState from '#assets/empty/error_state.png';
import { crashlyticsLog, crashlyticsRecordError } from '#/base/crashReports';
import { sleep } from '#/base/sleep';
import { appLocalConfigState, appNativeConfigState, isProductionStoreBuild } from '#/device/environment';
import { __, __skip, type TextKey } from '#/i18n/translate';
import { untrackedContext, useTolva, type Tolva } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { metricClientState } from '#/telemetry/metricClientState';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { veskClientState } from '#/telemetry/veskClientState';
import { restartApp } from '#/updates/restartApp';
import { Button } from '../controls/Button';
import { Center } from '../primitives/Center';
import { Headline } from '../primitives/Headline';
import { VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { VersionText } from './VersionText';

const PICTURE_HEIGHT = 264;
/** Reports of the failure go out first, but never keep the person waiting. */
const LONGEST_FLUSH_MS = 2000;

/** An error can come before there is a language. */
function textOr(key: TextKey, english: string): string {
  // A lookup that gives back the key itself counts as having no translation, and the English text
  // steps in.
  const text = __(key);
  return text === key ? english : text;
}

/** Stands where something failed to load, and in place of the app when drawing it failed, at whatever moment. */
export function ErrorArea({ error }: { error: Error }) {
  const tolva = useTolva();
  // Guards the box for testers: `isProductionStoreBuild` is asked only once both configurations
  // exist, so an early error shows just the plain message and the button.
  const isStarted =
    tolva.hasExternalSingletonState(appNativeConfigState) &&
    tolva.hasExternalSingletonState(appLocalConfigState);

  // Runs after the view is on screen, and again only for another error object or `tolva`; drawing
  // the same error again reports nothing new.
  useEffect(() => report(tolva, error), [tolva, error]);

  return (
    <Center style={styles.area}>
      <Image source={errorState} resizeMode="contain" style={styles.picture} />
      <Headline center size={TextSize.Size4}>
        {textOr('TOVAK-MOBILE_PAGE-ERROR_FULL-SCREEN_TITLE_GENERIC', 'Something went wrong')}
      </Headline>
      <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
        {textOr(
          'TOVAK-MOBILE_PAGE-ERROR_FULL-SCREEN_DESCRIPTION_GENERIC',
          'An unknown error occurred. Please reload or try again.',
        )}
      </Text>
      <Button
        label={textOr('TOVAK-SOCIAL_PAGE-ERROR_BUTTON_GENERIC', 'Try again')}
        onPress={() => void flushReports(tolva).finally(restartApp)}
      />
      {isStarted && !isProductionStoreBuild(tolva) && (
        <VStack center gap={DimensionSpace.Smaller} style={styles.forTesters}>
          <Text bold center>
            {__skip('Internal build info only')}
          </Text>
          <Text bold center>
            {error.name}
          </Text>
          {error.message ? (
            <Text center color={CoreColor.TextIconShade} style={styles.message}>
              {error.message}
            </Text>
          ) : null}
          <VersionText />
        </VStack>
      )}
    </Center>
  );
}

function report(tolva: Tolva, error: Error): void {
  crashlyticsLog(`[JS] ErrorArea seen on page ${getCurrentTelemetryScreen(tolva)}`);
  crashlyticsRecordError(error);
  // The crash report above goes out either way; only the telemetry message depends on this client,
  // and an early error skips it.
  if (!tolva.hasExternalSingletonState(veskClientState)) return;
  triggerTelemetryMessage(tolva.getUntracked(veskClientState), {
    pg_id: getCurrentTelemetryScreen(tolva),
    destination_name: 'error_state',
    msg_id: 'unexpected_issue',
    status: 'impression',
  });
}

/**
 * Without a telemetry client this resolves at once. The button restarts in `finally`, so a
 * rejection here doesn't prevent the restart either.
 */
async function flushReports(tolva: Tolva): Promise<void> {
  if (!tolva.hasExternalSingletonState(veskClientState)) return;
  // `allSettled` waits for both queues even if one fails, so a failure of one doesn't cut the
  // other short.
  const flushed = untrackedContext(() =>
    Promise.allSettled([tolva.get(metricClientState).flushQueue(), tolva.get(veskClientState).flushQueue()]),
  );
  // Whichever ends first decides: queues flushed in 300 ms let the restart follow then, while ones
  // that need 5 seconds are left behind after 2.
  await Promise.race([flushed, sleep(LONGEST_FLUSH_MS)]);
}

const styles = StyleSheet.create({
  area: { marginHorizontal: DimensionSpace.Larger },
  picture: { width: '100%', height: PICTURE_HEIGHT },
  forTesters: {
    alignSelf: 'stretch',
    marginTop: DimensionSpace.Medium,
    padding: DimensionSpace.Medium,
    borderRadius: CoreBorderRadius.Medium,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  // Breaks names that are longer than a line.
  message: { alignSelf: 'stretch' },
});
