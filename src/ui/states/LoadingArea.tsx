import type { StyleProp, ViewStyle } from 'react-native';
import { Center } from '../primitives/Center';
import { Spinner } from '../primitives/Spinner';

/** Stands where something is on its way. */
export const LoadingArea = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <Center style={style}>
    <Spinner />
  </Center>
);
