import type { TextStyle } from 'react-native';

export const growingInputStyle = { fieldSizing: 'content', resize: 'none' } as TextStyle;
