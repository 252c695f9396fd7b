import { StyleSheet, View } from 'react-native';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

interface CounterProps {
  count: number;
  textSize?: TextSize;
  bold?: boolean;
}

export function Counter({ count, textSize = TextSize.Size3, bold }: CounterProps) {
  const { coreColors } = useTheme().theme;
  return (
    <View style={[styles.pill, { backgroundColor: coreColors[CoreColor.TransparentLight100] }]}>
      <Text center size={textSize} bold={bold}>
        {count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { minWidth: 20, paddingHorizontal: DimensionSpace.Smallest, borderRadius: CoreBorderRadius.Medium },
});
