/*
 * Draws two full-size screens about syncing the bundle: one for a failure, with a button to go on,
 * and one that shows the build numbers above the log rows of the updates. Neither keeps state or
 * starts a sync; what they show comes from their props, the build info and the log.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DevLogRows } from '#/dev/DevLogRows';
import { buildInfo } from '#/device/buildInfo';
import { __skip } from '#/i18n/translate';
import { DevLogType } from '#/telemetry/devLog';
import { Button } from '#/ui/controls/Button';
import { Center } from '#/ui/primitives/Center';
import { Headline } from '#/ui/primitives/Headline';
import { Text } from '#/ui/primitives/Text';
import { DimensionSpace } from '#/ui/theme/scales';

const MAX_MESSAGE_LENGTH = 100;
/**
 * Made once for the module, so each render passes the same set on.
 */
const updatesOnly = new Set([DevLogType.Updates]);

/**
 * Leaving is up to the caller, through onContinue. An error with an empty message shows just its
 * name.
 */
export function SyncError({ error, onContinue }: { error: Error; onContinue: () => void }) {
  return (
    <Center style={styles.error}>
      <Headline center>{__skip('Error syncing bundle')}</Headline>
      <Text bold>{error.name}</Text>
      {error.message ? <Text center>{`${error.message.slice(0, MAX_MESSAGE_LENGTH)}...`}</Text> : null}
      <Text center>
        {__skip(`You can still continue with the integrated bundle version ${buildInfo.buildNumber}`)}
      </Text>
      <Button label={__skip('Continue anyway...')} onPress={onContinue} />
    </Center>
  );
}

/**
 * Without a required build the line reads Required: "", where the quotes make the empty value
 * visible. The insets are padding inside the overlay, so its background still reaches the screen
 * edges it covers.
 */
export function SyncOverlay({ requiredBuild = '' }: { requiredBuild?: string }) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.overlay, { paddingTop: top, paddingBottom: bottom }]}>
      <ScrollView testID="temp-sync-provider">
        <Text>{__skip(`Build: "${buildInfo.buildNumber}"`)}</Text>
        <Text>{__skip(`Required: "${requiredBuild}"`)}</Text>
        <DevLogRows filters={updatesOnly} />
      </ScrollView>
    </View>
  );
}

/**
 * Declared below the components that use it, which works because they read it only when they
 * render, after the module has run.
 */
const styles = StyleSheet.create({
  error: { flex: 1, backgroundColor: '#000000', padding: DimensionSpace.Large },
  overlay: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.8)' },
});
