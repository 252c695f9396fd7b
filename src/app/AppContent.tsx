/*
 * Gives navigation its theme and writing direction, and places the status bar and the screens
 * inside its container. LanguageChangeCover comes after the screens so that it lies over them. A
 * dark theme gets light status bar content, a light theme dark content.
 */
import { NavigationContainer } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { StatusBar } from 'react-native';
import { isRTL } from '#/i18n/translate';
import { navigationRef } from '#/overlays/navigation';
import { useTheme } from '#/ui/theme/useTheme';
import { AppInitAndScreens } from './AppInitAndScreens';
import { LanguageChangeCover } from './LanguageChangeCover';

export const AppContent = observer(function AppContent() {
  const { navigation } = useTheme().theme;
  return (
    <NavigationContainer
      ref={navigationRef}
      theme={navigation}
      direction={isRTL() ? 'rtl' : 'ltr'}
      documentTitle={{ enabled: false }}
    >
      <StatusBar barStyle={navigation.dark ? 'light-content' : 'dark-content'} />
      <AppInitAndScreens />
      <LanguageChangeCover />
    </NavigationContainer>
  );
});
