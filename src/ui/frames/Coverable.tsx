import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { appInternetState } from '#/device/appStatus';
import { useLocale } from '#/i18n/LocaleProvider';
import { useSheet } from '#/overlays/sheetQueue';
import { useTolvaGet } from '#/state';

interface CoverableProps {
  isBelowSheets?: boolean;
  /** The gesture with which an iPhone's screen reader leaves what lies in front. */
  onAccessibilityEscape?: () => void;
  children: ReactNode;
}

/** A layer of the window. Screen readers and a keyboard leave it out while a sheet or a cover of the whole window lies over it. */
export const Coverable = observer(function Coverable({ isBelowSheets, ...props }: CoverableProps) {
  const hasNetwork = useTolvaGet(appInternetState);
  const isChangingLanguage = useLocale().updatingToLocale !== undefined;
  const { isSheetShowing } = useSheet();
  const isCovered = !hasNetwork || isChangingLanguage || (isBelowSheets && isSheetShowing);
  return (
    <View
      {...props}
      // Otherwise the phone's own view comes and goes with what follows, and takes down the screens within.
      collapsable={false}
      aria-hidden={isCovered}
      pointerEvents="box-none"
      style={StyleSheet.absoluteFill}
    />
  );
});
