import * as SplashScreen from 'expo-splash-screen';

const FADE_MS = 400;

let isVisible = true;
void SplashScreen.preventAutoHideAsync();

/** The picture that the platform shows from launch on. */
export const bootSplash = {
  hide: async ({ fade }: { fade: boolean }): Promise<void> => {
    if (!isVisible) return;
    isVisible = false;
    SplashScreen.setOptions({ fade, duration: fade ? FADE_MS : 0 });
    await SplashScreen.hideAsync();
  },
};
