/*
 * Information cards that stand within a screen's content, with optional icon, title, description
 * and close button. The full card is built on a container that can also be used alone, and the
 * dismissible card wraps it with a state kept on the device. The centred card shares only the
 * theme styles with them. Every style comes from one module-level factory, so it is rebuilt when
 * the theme changes and not at each render.
 */
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { StyleSheet, type LayoutChangeEvent, type StyleProp, type ViewStyle } from 'react-native';
import { Icons } from '#/base/icons';
import type { ToolTipType } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { Pressable } from '../controls/Pressable';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { HStack, VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { useTooltipStatus } from './useTooltipStatus';

interface ToolTipContainerProps {
  /** From edge to edge: square corners, no side borders. */
  fullWidth?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onLayout?: (event: LayoutChangeEvent) => void;
  children?: ReactNode;
}

/**
 * Later styles win: fullWidth takes back the corners and side borders of the card, and the
 * caller's style can override both. Everything else, children included, goes on to the row.
 */
export function ToolTipContainer({ fullWidth, style, ...rest }: ToolTipContainerProps) {
  const { styles } = useThemeStyles(createStyles);
  return <HStack {...rest} style={[styles.informationContainer, fullWidth && styles.fullWidth, style]} />;
}

export interface ToolTipProps extends ToolTipContainerProps {
  title?: string;
  description?: string;
  icon?: Icons;
  /** Adds a close button. */
  dismissAction?: () => void;
  /** Style of the text column. */
  innerStyle?: StyleProp<ViewStyle>;
  /** Drawn after the text column. */
  extraColumn?: ReactNode;
}

/** An information card among a screen's content. */
export function ToolTip({
  title,
  description,
  icon,
  dismissAction,
  innerStyle,
  extraColumn,
  children,
  ...container
}: ToolTipProps) {
  // Children are taken out of the container's props and drawn in the text column below the
  // description. What is left, such as testID, onLayout and fullWidth, passes to the container.
  const { styles } = useThemeStyles(createStyles);
  return (
    <ToolTipContainer {...container}>
      {icon && <Icon name={icon} size={IconSize.Large} />}
      <VStack gap={DimensionSpace.Micro} style={[styles.text, innerStyle]}>
        <HStack gap={DimensionSpace.Smaller}>
          {title ? (
            <Text bold size={TextSize.Size2}>
              {title}
            </Text>
          ) : null}
          {dismissAction && <TooltipCloseButton style={styles.closeIcon} onPress={dismissAction} />}
        </HStack>
        {description ? (
          <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
            {description}
          </Text>
        ) : null}
        {children}
      </VStack>
      {extraColumn}
    </ToolTipContainer>
  );
}

/** A card that stays away, on this device, once it has been closed. */
export const DismissibleToolTip = observer(function DismissibleToolTip({
  type,
  ...rest
}: ToolTipProps & { type: ToolTipType }) {
  // isSeen is read from observable config while drawing, so the observer draws again once closing
  // has stored the type, and the card disappears. Since dismissAction comes after the spread, one
  // passed by the caller has no effect.
  const { isSeen, setAsSeen } = useTooltipStatus(type);
  return isSeen ? null : <ToolTip {...rest} dismissAction={setAsSeen} />;
});

interface CleanToolTipProps {
  title: string;
  description: string;
  icon?: Icons;
  style?: StyleProp<ViewStyle>;
}

/** A centred card, outlined only. */
export function CleanToolTip({ title, description, icon, style }: CleanToolTipProps) {
  const { styles } = useThemeStyles(createStyles);
  return (
    <VStack center gap={DimensionSpace.Smallest} style={[styles.cleanTooltipContainer, style]}>
      <HStack center gap={DimensionSpace.Smallest}>
        {icon && <Icon name={icon} size={IconSize.MediumLarge} />}
        <Text bold center size={TextSize.Size2}>
          {title}
        </Text>
      </HStack>
      <Text center size={TextSize.Size3} color={CoreColor.TextIconShade}>
        {description}
      </Text>
    </VStack>
  );
}

/**
 * The icon carries no text, so the label is what a screen reader speaks. hitSlop lets touches
 * count up to 10 beyond each edge.
 */
export function TooltipCloseButton({
  onPress,
  style,
}: {
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}) {
  return (
    <Pressable
      activeOpacity={0.2}
      accessibilityRole="button"
      accessibilityLabel={__('BUTTON_CLOSE')}
      hitSlop={10}
      onPress={onPress}
      style={style}
    >
      <Icon name={Icons.X} size={IconSize.Medium} />
    </Pressable>
  );
}

/**
 * The fullWidth widths for start and end override the general borderWidth of 1 and leave the top
 * and bottom lines. closeIcon grows over the rest of the title row and aligns its icon to the end,
 * so the cross stays at the end with or without a title, and the free space beside the title
 * closes the card too.
 */
const createStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    informationContainer: {
      alignItems: 'flex-start',
      padding: DimensionSpace.Small,
      borderRadius: CoreBorderRadius.Medium,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.ToolTipBorder],
      backgroundColor: coreColors[CoreColor.ToolTipBackground],
    },
    fullWidth: { borderRadius: 0, borderStartWidth: 0, borderEndWidth: 0 },
    text: { flexGrow: 1 },
    cleanTooltipContainer: {
      padding: DimensionSpace.Small,
      borderRadius: CoreBorderRadius.Medium,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.ToolTipBorder],
    },
    closeIcon: {
      flexGrow: 1,
      minWidth: IconSize.Medium,
      marginTop: DimensionSpace.Smallest,
      alignSelf: 'flex-start',
      alignItems: 'flex-end',
    },
  });
