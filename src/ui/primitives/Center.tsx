import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { DimensionSpace } from '../theme/scales';
import { VStack } from './Stack';

interface CenterProps {
  gap?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
}

/** Fills the free space and centres its content: the frame of loading, empty and error states. */
export function Center({ gap = DimensionSpace.Small, style, testID, children }: CenterProps) {
  return (
    <View testID={testID} style={[styles.fill, style]}>
      <VStack center gap={gap}>
        {children}
      </VStack>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flexGrow: 1, justifyContent: 'center' } });
