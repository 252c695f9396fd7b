import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

interface BottomSheetBackgroundProps {
  style?: StyleProp<ViewStyle>;
  /** Drawn inside the background, behind the sheet's content. */
  children?: ReactNode;
}

export function BottomSheetBackground({ style, children }: BottomSheetBackgroundProps) {
  const { coreColors } = useTheme().theme;
  return (
    <View style={[styles.container, { backgroundColor: coreColors[CoreColor.ModalBackground] }, style]}>
      {children}
      <View style={[styles.rim, { borderColor: coreColors[CoreColor.TransparentLight50] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  container: { borderRadius: CoreBorderRadius.EvenLarger, overflow: 'hidden' },
  // Its sides lie outside the container, which leaves a thin light line along the rounded top.
  rim: {
    position: 'absolute',
    top: 0,
    start: -1,
    end: -1,
    height: '100%',
    borderWidth: 1,
    borderRadius: CoreBorderRadius.EvenLarger,
  },
});
