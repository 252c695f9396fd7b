import type { TextStyle } from 'react-native';

const left: TextStyle = { textAlign: 'left' };
const right: TextStyle = { textAlign: 'right' };

/** Left to itself, the browser starts each text where its own script starts. */
export const layoutAlignment = (rightToLeft: boolean): TextStyle => (rightToLeft ? right : left);

export const fieldAlignment = layoutAlignment;
