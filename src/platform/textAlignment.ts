import type { TextStyle } from 'react-native';

/** Texts start where the layout starts, whatever their own script. A phone does so by itself. */
export const layoutAlignment: (rightToLeft: boolean) => TextStyle | undefined = () => undefined;
