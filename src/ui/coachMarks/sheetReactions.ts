import { useBottomSheetInternal } from '@gorhom/bottom-sheet';
import { useCallback, useState } from 'react';
import { useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useSheet } from '#/overlays/sheetQueue';
import { useDebounce } from '../hooks/useDebounce';

const SHEET_AT_REST_MS = 100;

/** Calls back once the enclosing sheet has come to rest. Outside a sheet it never calls. */
export function useOnSheetPositionChange(callback: () => void, delayMs = SHEET_AT_REST_MS): void {
  const callWhenAtRest = useDebounce(callback, delayMs);
  const position = useBottomSheetInternal(true)?.animatedPosition;
  useAnimatedReaction(
    () => position?.value,
    (value) => {
      if (value !== undefined) scheduleOnRN(callWhenAtRest);
    },
  );
}

/** Whether a coach mark in a sheet may show: from when the sheet has reached a snap point, and from then on. */
export function useIsReadyToShowCoachMarkInSheet(targetSnapPoint = 0): boolean {
  const { isSheetShowing } = useSheet();
  const [isReady, setReady] = useState(!isSheetShowing);
  const { animatedIndex } = useBottomSheetInternal();
  const setIsReady = useCallback(() => setReady(true), []);
  useAnimatedReaction(
    () => !isSheetShowing || animatedIndex.value === targetSnapPoint,
    (isAtSnapPoint) => {
      if (isAtSnapPoint) scheduleOnRN(setIsReady);
    },
  );
  return isReady;
}
