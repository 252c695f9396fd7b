import type { TextStyle } from 'react-native';

/** A typeface of its own: Android knows no styles of one that the app brings, and would take the system's. */
export const italicText: TextStyle = { fontFamily: 'Figtree-Italic' };
