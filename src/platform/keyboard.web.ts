import { Keyboard } from 'react-native';

/** The browser makes room for its keyboard by itself and doesn't tell of it. */
export const isKeyboardVisible = (): boolean => false;

export function dismissKeyboard(): Promise<void> {
  Keyboard.dismiss();
  return Promise.resolve();
}
