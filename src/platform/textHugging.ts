import type { Ref } from 'react';
import type { Text } from 'react-native';

/** For a text that is to be no wider than its longest line. A phone's never is. */
export const useTextHugging: (text: string) => Ref<Text> | undefined = () => undefined;
