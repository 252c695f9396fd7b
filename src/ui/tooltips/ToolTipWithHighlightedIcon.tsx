/*
 * Draws the usual information card with a large, slightly turned icon over a glow image, both
 * placed in the card's extra column.
 */
import { observer } from 'mobx-react-lite';
import { Image, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import glow from '#assets/backgrounds/info_card_bg.png';
import type { Icons } from '#/base/icons';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { ToolTip, type ToolTipProps } from './ToolTip';

/**
 * extraColumn is left out because this component fills it itself.
 */
interface ToolTipWithHighlightedIconProps extends Omit<ToolTipProps, 'extraColumn'> {
  iconName: Icons;
  /** Replaces the icon's turn when it has a transform. */
  iconStyle?: StyleProp<ViewStyle>;
}

/** An information card with a large icon in a light at its end. */
export const ToolTipWithHighlightedIcon = observer(function ToolTipWithHighlightedIcon({
  iconName,
  iconStyle,
  style,
  ...toolTip
}: ToolTipWithHighlightedIconProps) {
  // iconStyle comes after the default turn, and a transform replaces the former one whole: passing
  // only a scale also drops the 15 degrees.
  return (
    <ToolTip
      {...toolTip}
      style={[styles.card, style]}
      extraColumn={
        <View style={styles.column}>
          <View style={styles.glowHolder}>
            <Image source={glow} resizeMode="contain" style={styles.glow} />
          </View>
          <View style={[styles.turned, iconStyle]}>
            <Icon name={iconName} size={IconSize.Gigantic} strokeWidth={1} />
          </View>
        </View>
      }
    />
  );
});

/**
 * The glow is 300 wide and moved 110 past the column's end, so its middle lies 40 inside that end
 * (150 - 110). The card's hidden overflow cuts what passes its edge. Touches go through the
 * column, as it is only decoration.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  column: {
    flexGrow: 1,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'none',
    // The light reaches under the text, not over it.
    zIndex: -1,
  },
  glowHolder: { position: 'absolute', top: 0, bottom: 0, end: -110, justifyContent: 'center' },
  glow: { width: 300, height: 300 },
  turned: { transform: [{ rotate: '15deg' }] },
});
