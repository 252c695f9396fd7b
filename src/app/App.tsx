/*
 * Sets up the root of the app: one state container, an error boundary and a chain of providers
 * around the content. An error thrown while anything inside the boundary renders goes to onError,
 * and ErrorArea takes the place of the whole chain. A failed start takes the same way, since
 * AppDataProvider throws it while rendering.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { enableCrashlyticsCollection } from '#/base/crashReports';
import { errorHandler } from '#/base/errorHandler';
import { globalEventEmitter } from '#/base/globalEventEmitter';
import { appNativeConfigState } from '#/device/environment';
import { LocaleProvider } from '#/i18n/LocaleProvider';
import { bootSplash } from '#/platform/bootSplash';
import { GestureRoot } from '#/platform/gestureRoot';
import { Tolva, TolvaRoot } from '#/state';
import { reportJsError } from '#/telemetry/reportJsError';
import { ErrorArea } from '#/ui/frames/ErrorArea';
import { SplashScreenProvider } from '#/ui/splash/SplashScreenProvider';
import { ThemeProvider } from '#/ui/theme/ThemeProvider';
import { restartApp } from '#/updates/restartApp';
import { AppContent } from './AppContent';
import { AppDataProvider } from './AppDataProvider';
import { AppProviders } from './AppProviders';
import { ErrorBoundary } from './ErrorBoundary';
import { UpdatesSyncProvider } from './UpdatesSyncProvider';
import { UserProvider } from './UserProvider';

export function App() {
  // The initializer runs once, so the container lives as long as App does. Making it in the body
  // would give an empty one at each render.
  const [tolva] = useState(() => new Tolva());
  useEffect(() => {
    enableCrashlyticsCollection();
    // The same function must go to on and off, or the listener would outlive the component.
    globalEventEmitter.on('triggerRestart', restartApp);
    return () => globalEventEmitter.off('triggerRestart', restartApp);
  }, []);

  const onError = (error: Error) => {
    // The splash may still cover everything when the start fails, and the error area would stay
    // unseen behind it.
    void bootSplash.hide({ fade: true });
    errorHandler(error);
    // Before the build is known there is nowhere to report to.
    if (tolva.hasExternalSingletonState(appNativeConfigState)) void reportJsError(tolva, error);
  };
  // The nesting order counts. AppDataProvider renders nothing until the app data exists, so
  // whatever reads that data stands inside it. UpdatesSyncProvider also hides the splash, so it
  // needs SplashScreenProvider above it.
  return (
    <View style={styles.root}>
      <TolvaRoot tolva={tolva}>
        <ErrorBoundary onError={onError} fallback={(error) => <ErrorArea error={error} />}>
          <SafeAreaProvider>
            <GestureRoot style={styles.fill}>
              <AppDataProvider>
                <SplashScreenProvider>
                  <LocaleProvider>
                    <UpdatesSyncProvider>
                      <UserProvider>
                        <ThemeProvider>
                          <AppProviders>
                            <AppContent />
                          </AppProviders>
                        </ThemeProvider>
                      </UserProvider>
                    </UpdatesSyncProvider>
                  </LocaleProvider>
                </SplashScreenProvider>
              </AppDataProvider>
            </GestureRoot>
          </SafeAreaProvider>
        </ErrorBoundary>
      </TolvaRoot>
    </View>
  );
}

const styles = StyleSheet.create({ root: { flex: 1, backgroundColor: '#000000' }, fill: { flex: 1 } });
