import { BackHandler } from 'react-native';

/** Asks `listener` at each press of the back key, latest listener first, until one answers that it handled the press. */
export function onBackKey(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}
