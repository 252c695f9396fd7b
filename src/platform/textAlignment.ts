import type { TextStyle } from 'react-native';

/** A phone's texts take "left" for the side where the layout starts, in every language. */
const start: TextStyle = { textAlign: 'left' };

/** Texts start where the layout starts, whatever their own script. */
export const layoutAlignment: (rightToLeft: boolean) => TextStyle = () => start;

/** A phone's fields take "left" as it is, and know by themselves where to start. */
export const fieldAlignment: (rightToLeft: boolean) => TextStyle | undefined = () => undefined;
