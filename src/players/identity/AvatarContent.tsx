/*
 * Draws the parts of an avatar: a fixed square container, the round picture and the presence
 * indicator in its lower end corner. The size picks a layout, and both the hole and the indicator
 * are placed from that layout. The hole is part of the picture's outline, not something painted
 * over it, so whatever lies behind the avatar shows through.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { isRTL } from '#/i18n/translate';
import { operatingSystem } from '#/platform/operatingSystem';
import { OutlinedPicture } from '#/platform/OutlinedPicture';
import type { TovakPresence } from '#/presence/TovakPresence';
import { useLoadRetry } from '#/ui/hooks/useLoadRetry';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { MobileDynamicTestId } from '#/ui/testIds';
import { getAvatarOutline, type Hole } from './avatarOutline';
import { getPresenceIconAndColor } from './presenceIcon';

/** Widths of avatars, in points. */
export enum AvatarSize {
  /**
   * The values are used directly as width and height in styles and outlines, so changing one
   * changes the drawing.
   */
  Huge = 160,
  Large = 96,
  Regular = 64,
  Small = 48,
  Smaller = 40,
  Tiny = 36,
}

interface IndicatorLayout {
  icon: IconSize;
  /** From the avatar's edges. */
  offset: number;
  /** Of the cut-out around a phone. */
  topPadding: number;
}

/**
 * The Record type demands an entry for each size, so a new size can't compile without a layout.
 * Tiny needs one as well, although Avatar doesn't show an indicator at that size.
 */
const indicatorLayouts: Readonly<Record<AvatarSize, IndicatorLayout>> = {
  [AvatarSize.Huge]: { icon: IconSize.Larger, offset: 4, topPadding: 4 },
  [AvatarSize.Large]: { icon: IconSize.MediumLarge, offset: 2, topPadding: 2 },
  [AvatarSize.Regular]: { icon: IconSize.Medium, offset: 0, topPadding: 2 },
  [AvatarSize.Small]: { icon: IconSize.Medium, offset: 0, topPadding: 2 },
  [AvatarSize.Smaller]: { icon: IconSize.Small, offset: 0, topPadding: 2 },
  [AvatarSize.Tiny]: { icon: IconSize.Smallest, offset: 0, topPadding: 0 },
};

interface PresenceProps {
  size: AvatarSize;
  presence?: TovakPresence;
}

/** The hole in the picture under the indicator. */
function getHole(size: AvatarSize, presence: TovakPresence | undefined): Hole {
  const { icon, offset, topPadding } = indicatorLayouts[size];
  // Such a presence gets a rounded rectangle instead of a circle. At size Large, with offset and
  // padding of 2, it is 2 points wider and 4 points taller than the icon.
  if (presence?.isMobile && (presence.isOnline || presence.isReachable)) {
    const width = icon + offset;
    return { shape: 'rounded', width, height: width + topPadding, radius: icon / 4 };
  }
  // The centre must match where PresenceIndicator puts the icon. At size Large that leaves a
  // margin of 2, so the icon's centre lies half its size plus 2 points from both edges, just as
  // here.
  return { shape: 'circle', centreFromEdge: icon / 2 + offset, radius: icon / 2 };
}

export function PresenceIndicator({ size, presence }: PresenceProps) {
  const { icon, offset } = indicatorLayouts[size];
  // The layout's icon is a size, while this one is a picture, hence the new name.
  const { icon: name, color } = getPresenceIconAndColor(presence);
  return (
    <View style={[styles.indicator, { marginEnd: offset, marginBottom: offset }]}>
      <Icon name={name} color={color} size={icon} />
    </View>
  );
}

interface AvatarContainerProps {
  size: AvatarSize;
  displayName?: string;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export const AvatarContainer = ({ size, displayName, containerStyle, children }: AvatarContainerProps) => (
  <View
    // Android would stop at it in each row, apart from the row's own texts.
    accessible={operatingSystem === 'ios'}
    accessibilityRole="image"
    accessibilityLabel={displayName}
    testID={MobileDynamicTestId.avatar(displayName)}
    style={[{ width: size, height: size }, containerStyle]}
  >
    {children}
  </View>
);

/** A round picture; with an indicator, it has a hole under it. */
export function AvatarPicture({
  uri,
  size,
  showIndicator,
  presence,
}: PresenceProps & { uri?: string; showIndicator: boolean }) {
  const { key, onError, hasFailed } = useLoadRetry(uri);
  // Leaves the container empty when there is no address or loading has failed for good. The
  // container keeps its size and label, and the indicator is drawn apart from this.
  if (!uri || hasFailed) return null;
  // The indicator sits at the end side, which is the left in right-to-left languages. The outline
  // is told the direction so that the hole moves along with it.
  const outline = getAvatarOutline(size, showIndicator ? getHole(size, presence) : undefined, isRTL());
  return <OutlinedPicture key={key} uri={uri} size={size} outline={outline} onError={onError} />;
}

/**
 * Taken out of the layout, so the indicator lies over the picture instead of below it.
 */
const styles = StyleSheet.create({ indicator: { position: 'absolute', end: 0, bottom: 0 } });
