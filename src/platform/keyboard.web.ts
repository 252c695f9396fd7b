import { Keyboard } from 'react-native';

/** `keyboardDismissMode` would also answer to a list that scrolls by itself. */
export const dismissesKeyboard = { onTouchMove: () => Keyboard.dismiss() };

/** The browser makes room for its keyboard by itself and doesn't tell of it. */
export const isKeyboardVisible = (): boolean => false;

export function dismissKeyboard(): Promise<void> {
  Keyboard.dismiss();
  return Promise.resolve();
}
