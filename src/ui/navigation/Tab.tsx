/*
 * Draws the inside of one tab, an icon above its label, and tells the bar how narrow that tab may
 * get. Tab picks one colour from the focus and uses it for both label and icon. TabIcon then
 * chooses by name between a plain icon, a counted badge and a dot for what is unseen. The label
 * text has a single source, tabLabel, which also feeds the width estimate, so measured and drawn
 * text stay the same.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, Text } from 'react-native';
import { Icons } from '#/base/icons';
import { TabName } from '#/base/routeNames';
import { ToolTipType } from '#/device/AppConfigState';
import { __, __todo } from '#/i18n/translate';
import { Animations } from '../animations/Animation';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { VStack } from '../primitives/Stack';
import { estimateWidthInTwoLines } from '../primitives/textWidth';
import { CoreColor } from '../theme/colors';
import { CoreFont, DimensionSpace } from '../theme/scales';
import { useTheme } from '../theme/useTheme';
import { useTooltipStatus } from '../tooltips/useTooltipStatus';
import { AnimatedBadge, UnseenBadge } from './TabBadges';

/**
 * Also the fallback accessibility label in the tab bar. The switch has no default: under strict
 * null checks, a new tab name without a case here fails to compile.
 */
export function tabLabel(name: TabName): string {
  switch (name) {
    case TabName.Friends:
      return __('TOVAK-MOBILE_FRIENDS_TAB_NAV');
    case TabName.Inbox:
      return __('TOVAK-MOBILE_INBOX_TAB_NAVIGATION');
    case TabName.Rudo:
      return __todo('Rudo');
    case TabName.Discover:
      return __('TOVAK-MOBILE_PLAYER_SEARCH_HEADER');
    case TabName.Notifications:
      return __('TOVAK-MOBILE_TAB_NOTIFICATIONS');
  }
}

/**
 * Used both for the drawn font and for the width estimate. A separate number in either place would
 * let the least width drift away from the real label.
 */
const LABEL_SIZE = 11;

/** Tabs share the bar equally, but none is narrower than its label on two lines. */
export const leastTabWidth = (name: TabName): number =>
  estimateWidthInTwoLines(tabLabel(name)) * LABEL_SIZE + DimensionSpace.Smaller;

interface TabProps {
  name: TabName;
  isFocused: boolean;
  /** What there is to see behind the tab. */
  count: number;
}

/** Icon and label of one tab. */
export function Tab({ name, isFocused, count }: TabProps) {
  // A colour key rather than a colour: the icon takes the key itself, while the label looks it up
  // in the theme.
  const color = isFocused ? CoreColor.TabTextActiveColor : CoreColor.TextIconShade;
  const { coreColors } = useTheme().theme;
  return (
    <VStack gap={DimensionSpace.Smallest} style={styles.tab}>
      <TabIcon name={name} color={color} count={count} />
      {/* Five labels share the width of a phone: larger ones would be cut off. */}
      <Text numberOfLines={2} allowFontScaling={false} style={[styles.label, { color: coreColors[color] }]}>
        {tabLabel(name)}
      </Text>
    </VStack>
  );
}

/**
 * The count reaches only the Inbox and Notifications badges; the other tabs ignore it.
 */
function TabIcon({ name, color, count }: { name: TabName; color: CoreColor; count: number }) {
  switch (name) {
    case TabName.Friends:
      return <Icon center name={Icons.Friends} size={IconSize.Large} color={color} />;
    case TabName.Inbox:
      return (
        <AnimatedBadge
          count={count}
          icon={Icons.Chat}
          iconColor={color}
          iconAnimation={Animations.ChatNotification}
        />
      );
    case TabName.Rudo:
      return <Icon center name={Icons.Rudo} size={IconSize.Large} color={color} />;
    // Kept in its own component because it needs a hook, which can't be called in just one branch
    // of a switch.
    case TabName.Discover:
      return <DiscoverIcon color={color} />;
    case TabName.Notifications:
      return (
        <AnimatedBadge
          count={count}
          icon={Icons.Notification}
          iconColor={color}
          iconAnimation={Animations.BellNotification}
        />
      );
  }
}

/**
 * As an observer it can redraw by itself when the tooltip status changes, without a new render of
 * the tab.
 */
const DiscoverIcon = observer(function DiscoverIcon({ color }: { color: CoreColor }) {
  const { isSeen } = useTooltipStatus(ToolTipType.DiscoveryTabUnseenBadge);
  return <UnseenBadge isSeen={isSeen} icon={Icons.FindFriends} iconColor={color} />;
});

const styles = StyleSheet.create({
  tab: { alignSelf: 'stretch', alignItems: 'center' },
  label: {
    fontFamily: CoreFont.Regular,
    fontSize: LABEL_SIZE,
    lineHeight: 14,
    // The font's own, so that no phone looks for a bolder one.
    fontWeight: '400',
    textAlign: 'center',
  },
});
