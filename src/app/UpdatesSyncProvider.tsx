import { type PropsWithChildren, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DevLogRows } from '#/dev/DevLogRows';
import { useAppData } from '#/device/appData';
import { buildInfo } from '#/device/buildInfo';
import { __skip } from '#/i18n/translate';
import { useTolva } from '#/state';
import { DevLogType } from '#/telemetry/devLog';
import { Button } from '#/ui/controls/Button';
import { Center } from '#/ui/primitives/Center';
import { Headline } from '#/ui/primitives/Headline';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { useSplashScreen } from '#/ui/splash/SplashScreenProvider';
import { DimensionSpace } from '#/ui/theme/scales';
import { useAppFonts } from '#/ui/theme/useAppFonts';
import { getLaunchArguments } from '#/updates/launchArguments';
import { syncWithLaunchArguments } from '#/updates/syncWithLaunchArguments';
import { useUpdatesClient } from '#/updates/UpdatesClient';

const MAX_MESSAGE_LENGTH = 100;
const updatesOnly = new Set([DevLogType.Updates]);

/** Starts nothing below it before a tester's launch arguments are settled. */
export function UpdatesSyncProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const { appConfigState } = useAppData();
  const updatesClient = useUpdatesClient();
  const { hideSplashScreen } = useSplashScreen();
  const [launchArguments] = useState(() => getLaunchArguments(tolva));
  const [isPending, setIsPending] = useState(launchArguments.isUsingForcedUpdate);
  const [error, setError] = useState<Error>();

  useEffect(() => {
    if (!launchArguments.isUsingForcedUpdate) return;
    void hideSplashScreen();
    syncWithLaunchArguments(launchArguments, appConfigState, updatesClient).then(
      () => setIsPending(false),
      (failure: Error) => setError(failure),
    );
  }, [appConfigState, hideSplashScreen, launchArguments, updatesClient]);

  // The theme, which holds the app back until there are fonts, comes further down.
  const hasFonts = useAppFonts();
  if (!isPending) return children;
  if (!hasFonts) return null;
  if (error) return <SyncError error={error} onContinue={() => setIsPending(false)} />;
  return <SyncOverlay requiredBuild={launchArguments.bundleIdOverride} />;
}

function SyncError({ error, onContinue }: { error: Error; onContinue: () => void }) {
  return (
    <Center style={styles.error}>
      <Headline center>{__skip('Error syncing bundle')}</Headline>
      <HStack center>
        <Text bold>{error.name}</Text>
        {error.message ? <Text>{`${error.message.slice(0, MAX_MESSAGE_LENGTH)}...`}</Text> : null}
      </HStack>
      <Text center>
        {__skip(`You can still continue with the integrated bundle version ${buildInfo.buildNumber}`)}
      </Text>
      <Button label={__skip('Continue anyway...')} onPress={onContinue} />
    </Center>
  );
}

function SyncOverlay({ requiredBuild = '' }: { requiredBuild?: string }) {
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

const styles = StyleSheet.create({
  error: { flex: 1, backgroundColor: '#000000', padding: DimensionSpace.Large },
  overlay: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.8)' },
});
