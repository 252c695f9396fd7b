import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLocale } from '#/i18n/LocaleProvider';
import { onBackKey } from '#/platform/backKey';
import { FullScreenLoadingOverlay } from '#/ui/states/FullScreenLoadingOverlay';

/** Keeps everybody where they are until the app starts anew in the chosen language: what they wrote would be lost. */
export function LanguageChangeCover() {
  const isChanging = useLocale().updatingToLocale !== undefined;
  useEffect(() => (isChanging ? onBackKey(() => true) : undefined), [isChanging]);
  if (!isChanging) return null;
  return (
    <View accessibilityViewIsModal style={StyleSheet.absoluteFill}>
      <FullScreenLoadingOverlay visible />
    </View>
  );
}
