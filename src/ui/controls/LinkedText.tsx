/*
 * Draws bold, accent-coloured text that screen readers announce as a link. Taps go through the
 * shared `Pressable`, which drops what it takes for a repeated tap, and the text dims to half
 * while held.
 */
import { type StyleProp, type ViewStyle } from 'react-native';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { TextSize } from '../theme/scales';
import { Pressable } from './Pressable';

interface LinkedTextProps {
  text: string;
  onPress: () => void;
  size?: TextSize;
  style?: StyleProp<ViewStyle>;
}

export function LinkedText({ text, onPress, size = TextSize.Size3, style }: LinkedTextProps) {
  return (
    <Pressable activeOpacity={0.5} accessibilityRole="link" hitSlop={12} onPress={onPress} style={style}>
      <Text bold size={size} color={CoreColor.TextColorAccent}>
        {text}
      </Text>
    </Pressable>
  );
}
