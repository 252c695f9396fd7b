import type { TextStyle } from 'react-native';

export const layoutAlignment = { textAlign: '-webkit-match-parent' } as unknown as TextStyle;
