/*
 * Draws a thin rule across its parent's width, in one of two theme colours.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { CoreColor } from '../theme/colors';
import { useTheme } from '../theme/useTheme';

interface DividerProps {
  prominent?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Divider({ prominent, style }: DividerProps) {
  const { coreColors } = useTheme().theme;
  const backgroundColor =
    coreColors[prominent ? CoreColor.TransparentLight100 : CoreColor.TransparentLight50];
  // The caller's style comes last and can override position, size or colour.
  return <View style={[styles.line, { backgroundColor }, style]} />;
}

const styles = StyleSheet.create({ line: { height: 1, width: '100%' } });
