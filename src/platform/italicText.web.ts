/*
 * Slants the text by style alone and names no typeface.
 */
import type { TextStyle } from 'react-native';

export const italicText: TextStyle = { fontStyle: 'italic' };
