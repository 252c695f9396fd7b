/*
 * Plays a bundled vector animation chosen by name. The name picks the document and, for the few
 * animations that stand in for a static icon, the layers to tint with a theme colour. Everything
 * else goes straight through to VectorAnimation.
 */
import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import bell from '#assets/animations/bell.json';
import bellNotification from '#assets/animations/bell_notification.json';
import chatNotification from '#assets/animations/chat_notification.json';
import circularLoader from '#assets/animations/circular_loader.json';
import favorite from '#assets/animations/favorite.json';
import star from '#assets/animations/star.json';
import typing from '#assets/animations/typing.json';
import unfavorite from '#assets/animations/unfavorite.json';
import {
  VectorAnimation,
  type VectorAnimationHandle,
  type VectorAnimationProps,
} from '#/platform/vectorAnimation';
import type { CoreColor } from '../theme/colors';
import { useTheme } from '../theme/useTheme';

/**
 * Adding a member takes an import and an entry in documents, which doesn't compile while one is
 * lacking. An entry in recolorableLayers is optional.
 */
export enum Animations {
  Typing = 'typing',
  Favorite = 'favorite',
  Unfavorite = 'unfavorite',
  Bell = 'bell',
  Star = 'star',
  CircularLoader = 'circular_loader',
  BellNotification = 'bell_notification',
  ChatNotification = 'chat_notification',
}

/**
 * Bundled with the app through the imports, so that no animation has to be fetched before it
 * plays.
 */
const documents: Readonly<Record<Animations, VectorAnimationProps['source']>> = {
  [Animations.Typing]: typing,
  [Animations.Favorite]: favorite,
  [Animations.Unfavorite]: unfavorite,
  [Animations.Bell]: bell,
  [Animations.Star]: star,
  [Animations.CircularLoader]: circularLoader,
  [Animations.BellNotification]: bellNotification,
  [Animations.ChatNotification]: chatNotification,
};

/** Layers that take the colour of the static icon which the animation replaces. */
const recolorableLayers: Readonly<Partial<Record<Animations, readonly string[]>>> = {
  [Animations.BellNotification]: [
    'bell top',
    'bell bottom',
    'outer left',
    'inner left',
    'outer right',
    'inner right',
  ],
  [Animations.ChatNotification]: ['Default second chat stroke', 'Second chat fill', 'Default chat stroke'],
};

/**
 * The source and the colour filters are left out because the component derives them from name and
 * color; a caller who could pass them would override both through the rest props.
 */
interface AnimationProps extends Omit<VectorAnimationProps, 'source' | 'autoPlay' | 'loop' | 'colorFilters'> {
  ref?: Ref<VectorAnimationHandle>;
  name: Animations;
  autoPlay?: boolean;
  loop?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Has an effect only on animations listed in recolorableLayers; others keep the colours of their
   * document.
   */
  color?: CoreColor;
}

export function Animation({ name, autoPlay = true, loop = true, style, color, ...rest }: AnimationProps) {
  const { coreColors } = useTheme().theme;
  // One filter per layer, all in the same colour: BellNotification gets six, ChatNotification
  // three. Without a color, or for an animation with no listed layers, this stays undefined. The
  // layer names must match those in the JSON document exactly.
  const colorFilters =
    color && recolorableLayers[name]?.map((keypath) => ({ keypath, color: coreColors[color] }));
  // The caller's style follows the 50 by 50 default and can therefore resize it. A ref arrives as
  // an ordinary prop within rest and so reaches VectorAnimation.
  return (
    <VectorAnimation
      source={documents[name]}
      autoPlay={autoPlay}
      loop={loop}
      style={[{ width: 50, height: 50 }, style]}
      colorFilters={colorFilters}
      {...rest}
    />
  );
}
