import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { useAppStateObserverState } from '#/device/AppStateObserver';
import { useSignIn } from '#/state';
import type { ReadMarker } from './ReadMarker';

/** Marks a conversation as read when its screen is entered and left, and when the app goes to the background. */
export function useSetReadOnFocusChange(readMarker: ReadMarker, key: string | undefined): void {
  const appState = useAppStateObserverState();
  const signIn = useSignIn();
  useFocusEffect(
    useCallback(() => {
      if (!key) return;
      const isSameSignIn = signIn.hold();
      const unsubscribe = appState.onBackground.subscribe(() => readMarker.setReadTimestampImmediately(key));
      readMarker.clearUnreadMessagesLocally(key);
      return () => {
        unsubscribe();
        if (isSameSignIn()) readMarker.setReadTimestampDebounced(key);
      };
    }, [appState, key, readMarker, signIn]),
  );
}
