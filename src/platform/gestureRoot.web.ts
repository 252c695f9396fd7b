/** A browser's gestures need nothing around them. */
export { View as GestureRoot } from 'react-native';
