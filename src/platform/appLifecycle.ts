import { AppState } from 'react-native';

/** Calls back with each new state, "active", "inactive" or "background", until the returned function is called. */
export function onAppStateChange(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}
