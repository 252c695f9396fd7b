import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { useAppStateObserverState } from '#/device/AppStateObserver';
import { useSignIn } from '#/state';
import { useDebouncedSetReadTimestamp } from './ReadMarker';

/** Marks a conversation as read when its screen is entered and left, and when the app goes to the background. */
export function useSetReadOnFocusChange(orvelPlayerId: string | undefined): void {
  const appState = useAppStateObserverState();
  const signIn = useSignIn();
  const readMarker = useDebouncedSetReadTimestamp();
  useFocusEffect(
    useCallback(() => {
      if (!orvelPlayerId) return;
      const isSameSignIn = signIn.hold();
      const unsubscribe = appState.onBackground.subscribe(() =>
        readMarker.setReadTimestampImmediately(orvelPlayerId),
      );
      readMarker.clearUnreadMessagesLocally(orvelPlayerId);
      return () => {
        unsubscribe();
        if (isSameSignIn()) readMarker.setReadTimestampDebounced(orvelPlayerId);
      };
    }, [appState, orvelPlayerId, readMarker, signIn]),
  );
}
