/*
 * Draws a pressable button from a size, a variant and the state of the moment. The size picks a
 * row of fixed metrics and the variant picks a set of themed looks, from which the disabled or
 * pressed one is laid over the normal one. The only state held here is whether a finger is down;
 * loading and disabling come from the caller and both block presses. Presses go through the haptic
 * wrapper before they reach the handler.
 */
import { useState, type ReactElement } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Icons } from '#/base/icons';
import { WARN_DEV } from '#/base/logging';
import type { HapticFeedbackType } from '#/platform/haptics';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { FadeIn } from '../primitives/FadeIn';
import { Spinner } from '../primitives/Spinner';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { ButtonSize, ButtonVariant, DEFAULT_HAPTIC_TYPE, withHapticFeedback } from './buttonVocabulary';
import { Pressable } from './Pressable';

interface ButtonProps {
  label?: string;
  /** Colour of the label and of a named icon. */
  labelColor?: CoreColor;
  /**
   * Without a handler a press gives no haptic feedback either.
   */
  onPress?: () => void;
  /** A named icon, or an element that is drawn as it is. */
  icon?: Icons | ReactElement;
  /**
   * Takes precedence over the icon size of the button's size. An icon passed as an element ignores
   * it.
   */
  iconSize?: number;
  /** Spoken in place of the label. */
  accessibilityLabel?: string;
  hapticFeedback?: HapticFeedbackType;
  size?: ButtonSize;
  variant?: ButtonVariant;
  isDisabled?: boolean;
  /** For long words in a narrow place. */
  labelLines?: number;
  /** Hugs its content at the start of its line. */
  isInline?: boolean;
  isRound?: boolean;
  /** Takes no presses and shows a spinner before its content. */
  isLoading?: boolean;
  /**
   * Goes on the outer pressable, after the padding of the pressed state, so a padding given here
   * replaces that one.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * Comes last on the inner row, so a paddingHorizontal or paddingVertical given here replaces the
   * computed one, along with its correction for a press.
   */
  contentStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

interface SizeMetrics {
  iconSize?: number;
  labelSize?: TextSize;
  radius: number;
  /** Space around the content, across and along. */
  padding: readonly [horizontal: number, vertical: number];
  iconOnlyPadding: number;
  /** Brings small buttons to a target that a finger hits. */
  hitSlop: number;
}

/**
 * Each padding must be at least 1, because a press takes 1 off it: FitToContent goes from 1 to 0.
 * That size names no icon or label size, so the Icon and Text components receive undefined there.
 */
const sizes: Readonly<Record<ButtonSize, SizeMetrics>> = {
  [ButtonSize.Large]: {
    iconSize: IconSize.Large,
    labelSize: TextSize.Size2,
    radius: CoreBorderRadius.Medium,
    padding: [DimensionSpace.Medium, DimensionSpace.Small],
    iconOnlyPadding: DimensionSpace.Small,
    hitSlop: 0,
  },
  [ButtonSize.Medium]: {
    iconSize: IconSize.Medium,
    labelSize: TextSize.Size3,
    radius: CoreBorderRadius.Medium,
    padding: [DimensionSpace.Small, DimensionSpace.Smaller],
    iconOnlyPadding: DimensionSpace.Smaller,
    hitSlop: 5,
  },
  [ButtonSize.Small]: {
    iconSize: IconSize.Medium,
    labelSize: TextSize.Size4,
    radius: DimensionSpace.Smallest,
    padding: [DimensionSpace.Smaller, DimensionSpace.Smallest],
    iconOnlyPadding: DimensionSpace.Smallest,
    hitSlop: 10,
  },
  [ButtonSize.FitToContent]: {
    radius: CoreBorderRadius.Medium,
    padding: [1, 1],
    iconOnlyPadding: 1,
    hitSlop: 10,
  },
};

export function Button({
  label,
  labelColor,
  onPress,
  icon,
  iconSize,
  accessibilityLabel = label,
  hapticFeedback = DEFAULT_HAPTIC_TYPE,
  size = ButtonSize.Large,
  variant = ButtonVariant.Primary,
  isDisabled,
  labelLines = 1,
  isInline,
  isRound,
  isLoading,
  style,
  contentStyle,
  testID,
}: ButtonProps) {
  const { styles } = useThemeStyles(variantStyles);
  const [isPressed, setPressed] = useState(false);
  // An icon-only button passes with just an accessibilityLabel. That prop defaults to the label,
  // so a labelled button needs nothing more.
  if (!label && !accessibilityLabel) {
    WARN_DEV('Button component requires either a label or an accessibilityLabel for better accessibility.', {
      icon,
    });
  }

  const metrics = sizes[size];
  const disabled = Boolean(isDisabled || isLoading);
  // A button that becomes disabled or starts loading under the finger loses its pressed look at
  // once, without waiting for the press to end.
  const pressed = isPressed && !disabled;
  const look = styles[variant];
  // An explicit labelColor wins. Otherwise the two variants with a button fill of their own,
  // Primary and Fab, take the colour meant for such a ground, and the rest take the light one. The
  // spinner shares this colour.
  const color =
    labelColor ??
    (variant === ButtonVariant.Primary || variant === ButtonVariant.Fab
      ? CoreColor.TextIconOnPrimary
      : CoreColor.TextIconLight);
  // The frame shrinks by what the content's padding gives up, so the label stays in its place.
  const shrink = pressed ? 1 : 0;
  // An empty label counts as none, and the content then gets the same padding on both axes. When
  // pressed, a horizontal padding of 12 would become 11 inside plus 1 outside, so the total stays
  // 12.
  const [horizontal, vertical] = label ? metrics.padding : [metrics.iconOnlyPadding, metrics.iconOnlyPadding];

  // The order of the frame's styles matters: the variant's look can override the base border, the
  // state's look overrides the normal one, and the round shape replaces the radius of the size. A
  // string icon is taken as a name and gets size and colour from here.
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ disabled, busy: Boolean(isLoading) }}
      disabled={disabled}
      hitSlop={metrics.hitSlop}
      onPress={withHapticFeedback(onPress, hapticFeedback)}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
      style={[isInline && fixed.inline, { padding: shrink }, style]}
    >
      <Animated.View
        style={[
          fixed.frame,
          { borderRadius: metrics.radius },
          look.normal,
          disabled && look.disabled,
          pressed && look.pressed,
          isRound && fixed.round,
        ]}
      >
        <HStack
          style={[
            fixed.content,
            { paddingHorizontal: horizontal - shrink, paddingVertical: vertical - shrink },
            contentStyle,
          ]}
        >
          {isLoading && (
            <FadeIn style={fixed.spinner}>
              <Spinner size="small" color={color} />
            </FadeIn>
          )}
          {typeof icon === 'string' ? (
            <Icon name={icon} size={iconSize ?? metrics.iconSize} color={color} allowFontScaling />
          ) : (
            icon
          )}
          {label ? (
            <Text
              bold
              center={labelLines > 1}
              numberOfLines={labelLines}
              size={metrics.labelSize}
              color={color}
            >
              {label}
            </Text>
          ) : null}
        </HStack>
      </Animated.View>
    </Pressable>
  );
}

/**
 * Styles that depend on neither theme nor size. The transition names the two colours alone, so a
 * change of opacity or border width takes effect at once.
 */
const fixed = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'stretch',
    borderWidth: 1,
    transitionProperty: ['backgroundColor', 'borderColor'],
    transitionDuration: 200,
    transitionTimingFunction: 'ease-in-out',
  } as ViewStyle,
  inline: { alignSelf: 'flex-start', flexGrow: 0, minWidth: 40 },
  round: { borderRadius: 100, aspectRatio: 1, alignSelf: 'center' },
  content: { alignSelf: 'stretch', justifyContent: 'center' },
  // Higher than a small label's line: it must not push the button open.
  spinner: { marginVertical: -4 },
});

/**
 * Every variant has the same three keys, so the component can pick a look without knowing the
 * variant. The disabled and pressed entries are laid over the normal one and need to hold just
 * what differs.
 */
const variantStyles = ({ coreColors }: Theme) => {
  const fill = (background: CoreColor, border: CoreColor): ViewStyle => ({
    backgroundColor: coreColors[background],
    borderColor: coreColors[border],
  });
  // Sets no colours: the normal fill and border stay visible underneath, dimmed. Ghost has an
  // empty pressed look, so there a press shows in the shrinking frame alone.
  const faded: ViewStyle = { opacity: 0.65 };
  return {
    [ButtonVariant.Primary]: {
      normal: fill(CoreColor.ButtonPrimary, CoreColor.TransparentLight200),
      pressed: fill(CoreColor.ButtonPrimaryPressed, CoreColor.TransparentLight100),
      disabled: fill(CoreColor.ButtonPrimaryDisabled, CoreColor.TransparentLight50),
    },
    [ButtonVariant.Secondary]: {
      normal: fill(CoreColor.TransparentLight100, CoreColor.TransparentLight100),
      pressed: fill(CoreColor.TransparentLight50, CoreColor.TransparentLight50),
      disabled: fill(CoreColor.TransparentLight50, CoreColor.TransparentLight100),
    },
    [ButtonVariant.Tertiary]: {
      normal: fill(CoreColor.Transparent, CoreColor.TransparentLight200),
      pressed: fill(CoreColor.Transparent, CoreColor.TransparentLight100),
      disabled: faded,
    },
    [ButtonVariant.Ghost]: {
      normal: { backgroundColor: coreColors[CoreColor.Transparent], borderWidth: 0 },
      pressed: {},
      disabled: faded,
    },
    [ButtonVariant.Fab]: {
      normal: fill(CoreColor.ButtonFab, CoreColor.TransparentLight100),
      pressed: fill(CoreColor.ButtonFabPressed, CoreColor.TransparentLight100),
      disabled: faded,
    },
  };
};
