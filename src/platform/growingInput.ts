import type { TextStyle } from 'react-native';

/** Lets a text input of several lines be as high as its text, which a phone's is by itself. */
export const growingInputStyle: TextStyle = {};
