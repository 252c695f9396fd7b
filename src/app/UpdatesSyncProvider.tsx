/*
 * Holds back the app below it while a forced update is fetched for a tester. Without one, the
 * children are rendered from the first pass. Otherwise an overlay shows until the sync succeeds,
 * and an error screen if it fails, which the tester can leave to go on with the app.
 */
import { type PropsWithChildren, useEffect, useState } from 'react';
import { useAppData } from '#/device/appData';
import { useTolva } from '#/state';
import { useSplashScreen } from '#/ui/splash/SplashScreenProvider';
import { useAppFonts } from '#/ui/theme/useAppFonts';
import { getLaunchArguments } from '#/updates/launchArguments';
import { syncWithLaunchArguments } from '#/updates/syncWithLaunchArguments';
import { useUpdatesClient } from '#/updates/UpdatesClient';
import { later } from './later';

const SyncError = later('SyncError');
const SyncOverlay = later('SyncOverlay');

/** Starts nothing below it before a tester's launch arguments are settled. */
export function UpdatesSyncProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const { appConfigState } = useAppData();
  const updatesClient = useUpdatesClient();
  const { hideSplashScreen } = useSplashScreen();
  // Read once and kept, since the effect depends on this object: a new one at each render would
  // start the sync again.
  const [launchArguments] = useState(() => getLaunchArguments(tolva));
  const [isPending, setIsPending] = useState(launchArguments.isUsingForcedUpdate);
  const [error, setError] = useState<Error>();

  useEffect(() => {
    if (!launchArguments.isUsingForcedUpdate) return;
    // The overlay and the error screen are drawn below the splash, which has to go first.
    void hideSplashScreen();
    // A failure leaves isPending set, so the children stay away until onContinue clears it.
    syncWithLaunchArguments(launchArguments, appConfigState, updatesClient).then(
      () => setIsPending(false),
      (failure: Error) => setError(failure),
    );
  }, [appConfigState, hideSplashScreen, launchArguments, updatesClient]);

  if (!isPending) return children;
  return (
    <WithFonts>
      {error ? (
        <SyncError error={error} onContinue={() => setIsPending(false)} />
      ) : (
        <SyncOverlay requiredBuild={launchArguments.bundleIdOverride} />
      )}
    </WithFonts>
  );
}

/** The theme, which otherwise holds the app back until there are fonts, comes further down. */
const WithFonts = ({ children }: PropsWithChildren) => useAppFonts() && children;
