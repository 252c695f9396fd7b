import { useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useDerivedValue, type DerivedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSheet } from '#/overlays/sheetQueue';
import { useKeyboardHeight } from '#/platform/keyboardHeight';
import { tolvaState, useTolva, useTolvaGet, type TolvaState } from '#/state';

/** Height of the tab bar, safe area included, while its screen is focused. */
export const navigationBarBottomInset = tolvaState({ debugName: 'navigationBarBottomInset', default: 0 });

/** Height of the bar that stands on the keyboard, while its screen is focused. */
export const keyboardAccessoryInsetState = tolvaState({
  debugName: 'keyboardAccessoryInsetState',
  default: 0,
});

/** How far above the window's bottom edge floating content stays while the keyboard is down. Read it in an observer. */
export function useContentAwareBottomInset(): number {
  const safeArea = useSafeAreaInsets().bottom;
  const { isSheetShowing } = useSheet();
  const navigationBar = useTolvaGet(navigationBarBottomInset);
  const accessory = useTolvaGet(keyboardAccessoryInsetState);
  // A sheet covers the tab bar.
  return isSheetShowing ? safeArea : Math.max(navigationBar, safeArea + accessory);
}

/** The same, following the keyboard frame by frame. */
export function useContentAndKeyboardAwareBottomInset(): DerivedValue<number> {
  const inset = useContentAwareBottomInset();
  const accessory = useTolvaGet(keyboardAccessoryInsetState);
  const keyboardHeight = useKeyboardHeight();
  return useDerivedValue(() => {
    const keyboard = Math.abs(keyboardHeight.value);
    return keyboard > 0 ? keyboard + accessory : inset;
  }, [inset, accessory]);
}

/** A layout handler that keeps a view's height as an inset while its screen is focused. */
function useSetHeightAsInsetOnFocus(inset: TolvaState<number>): (event: LayoutChangeEvent) => void {
  const tolva = useTolva();
  const isFocused = useIsFocused();
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!isFocused) return;
    tolva.set(inset, height);
    return () => tolva.reset(inset);
  }, [tolva, inset, isFocused, height]);
  return useCallback((event) => setHeight(event.nativeEvent.layout.height), []);
}

export const useSetNavigationBarInset = () => useSetHeightAsInsetOnFocus(navigationBarBottomInset);
export const useSetKeyboardAccessoryInset = () => useSetHeightAsInsetOnFocus(keyboardAccessoryInsetState);
