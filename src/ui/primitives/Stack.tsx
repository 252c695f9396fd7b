import type { ReactNode } from 'react';
import { StyleSheet, View, type LayoutChangeEvent, type StyleProp, type ViewStyle } from 'react-native';
import { DimensionSpace } from '../theme/scales';

export interface StackProps {
  /** Space between neighbours, in points. */
  gap?: number;
  /** A column centres its children on both axes; a row centres itself in its parent. */
  center?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onLayout?: (event: LayoutChangeEvent) => void;
  children?: ReactNode;
}

/** Children from top to bottom. */
export function VStack({ gap = DimensionSpace.Small, center, style, ...rest }: StackProps) {
  return <View style={[styles.column, { gap }, center && styles.centeredColumn, style]} {...rest} />;
}

/** Children in a row, in the reading direction. */
export function HStack({
  gap = DimensionSpace.Small,
  center,
  wrap,
  style,
  ...rest
}: StackProps & { /** Children that don't fit continue on further lines. */ wrap?: boolean }) {
  return (
    <View style={[styles.row, { gap }, center && styles.centeredRow, wrap && styles.wrap, style]} {...rest} />
  );
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', flexShrink: 1 },
  centeredColumn: { alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  centeredRow: { alignSelf: 'center' },
  wrap: { flexWrap: 'wrap' },
});
