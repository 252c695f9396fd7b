import { Keyboard } from 'react-native';

/** Some keyboards never report that they are gone. */
const LONGEST_DISMISSAL_MS = 400;

/** For a list: dragging it puts the keyboard away. */
export const dismissesKeyboard = { keyboardDismissMode: 'on-drag' } as const;

export const isKeyboardVisible = (): boolean => Keyboard.isVisible();

/** Resolves once the keyboard is gone. */
export function dismissKeyboard(): Promise<void> {
  return new Promise((resolve) => {
    const finish = () => {
      clearTimeout(timer);
      subscription.remove();
      resolve();
    };
    const timer = setTimeout(finish, LONGEST_DISMISSAL_MS);
    const subscription = Keyboard.addListener('keyboardDidHide', finish);
    Keyboard.dismiss();
  });
}
