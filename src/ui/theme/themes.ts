/*
 * Defines the visual themes as constant records and the lookup tables over them. Each record
 * spreads the shared settings, then adds its id, its picture and a full set of colours built on
 * `defaultCoreColors`. `findTheme` searches `themes` for a stored or chosen id, and
 * `AppBackground` draws the picture and background colour of the record that the context supplies.
 */
import { DefaultTheme as navigationDefaults } from '@react-navigation/native';
import type { ImageSourcePropType } from 'react-native';
import ashvale from '#assets/backgrounds/avl_bg.jpg';
import glacen from '#assets/backgrounds/glacen_bg.jpg';
import gradient from '#assets/backgrounds/gradient_bg.png';
import quarren from '#assets/backgrounds/quarren_bg.jpg';
import scrimmo from '#assets/backgrounds/scrimmo_bg.jpg';
import veldra from '#assets/backgrounds/veldra_bg.jpg';
import { CoreColor, TovakThemeId } from './colors';
import { defaultCoreColors } from './palettes';

/** One visual theme. Records are constant: a change of theme is a change of record. */
export interface Theme {
  /**
   * This value is what gets stored for the user and reported, so changing an id's string makes
   * choices stored under the old one fall back to the default theme.
   */
  id: TovakThemeId;
  /** The token that fills the bottom tab bar. */
  tabBackground: CoreColor;
  navigation: typeof navigationDefaults;
  /**
   * Without it, `AppBackground` draws only the background colour.
   */
  background?: {
    localImage: ImageSourcePropType;
    /** Drawn at full width from the top; otherwise the picture covers the area. */
    contain?: boolean;
    /**
     * From 0 to 1; a missing value counts as 1.
     */
    backgroundOpacity?: number;
    tintColor?: string;
  };
  /** Screens that show a game's picture also draw a blurred copy behind. */
  showBlurredBackgroundsOnScreens?: boolean;
  /**
   * Holds every token, so a reader needs no fallback for a colour that a theme leaves alone.
   */
  coreColors: Readonly<Record<CoreColor, string>>;
}

/** Navigators draw nothing behind their screens, so that the app background shows through. */
export const navTheme = {
  ...navigationDefaults,
  colors: { ...navigationDefaults.colors, background: 'transparent' },
};

/**
 * Spread first in each theme, so that a theme's own fields win. `dark` overrides the value that
 * comes with the navigation defaults.
 */
export const defaultThemeSettings = {
  tabBackground: CoreColor.TabColorBackground,
  navigation: { ...navTheme, dark: true },
};

/**
 * Used when signed out, when an id is unknown and when the stored choice can't be read. The
 * pressed and disabled blues are the primary one at about 80 and 60 percent: `#3567FD` is 53, 103,
 * 253, and `#2A52CA` is 42, 82, 202. The unread and chat reply colours are that same blue with an
 * alpha, so a new primary means changing all of them.
 */
export const DefaultTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Default,
  background: { localImage: gradient, contain: true },
  showBlurredBackgroundsOnScreens: true,
  coreColors: {
    ...defaultCoreColors,
    [CoreColor.Background]: '#00071F',
    [CoreColor.ModalBackground]: '#1A2036',
    [CoreColor.Primary]: '#3567FD',
    [CoreColor.PrimaryAccessible]: '#3567FD',
    [CoreColor.UnreadBackgroundColor]: 'rgba(53, 103, 253, 0.1)',
    [CoreColor.SurfaceSecondary]: '#393A3F',
    [CoreColor.TextColorAccent]: '#589AFF',
    [CoreColor.TextIconOnPrimary]: '#FFFFFF',
    [CoreColor.CoachMarkToolTipBackground]: '#484d5e',
    [CoreColor.ButtonPrimary]: '#3567FD',
    [CoreColor.ButtonPrimaryPressed]: '#2A52CA',
    [CoreColor.ButtonPrimaryDisabled]: '#203E98',
    [CoreColor.ButtonFab]: '#3567FD',
    [CoreColor.ButtonFabPressed]: '#2A52CA',
    [CoreColor.ChatUserBackground]: '#3567FD',
    [CoreColor.ChatReplyUserBackground]: 'rgba(53, 103, 253, 0.75)',
  },
};

/** A game's theme differs from the defaults by one accent. */
const withAccent = (
  accent: string,
  { accessible, unread, pressed }: Record<'accessible' | 'unread' | 'pressed', string>,
): Theme['coreColors'] => ({
  ...defaultCoreColors,
  [CoreColor.Primary]: accent,
  [CoreColor.PrimaryAccessible]: accessible,
  [CoreColor.UnreadBackgroundColor]: unread,
  [CoreColor.TextColorAccent]: accent,
  [CoreColor.ButtonFab]: accent,
  [CoreColor.ButtonFabPressed]: pressed,
});

/**
 * The values follow from the accent: `#07F468` is 7, 244, 104, which `unread` repeats at a tenth
 * of the opacity, and `pressed` is about 90 percent of each channel (6, 220, 94). `withAccent`
 * leaves `ButtonPrimary` white with black text on it. Without `contain` the picture covers the
 * whole area.
 */
export const VeldraTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Veldra,
  background: { localImage: veldra, backgroundOpacity: 0.15 },
  coreColors: withAccent('#07F468', {
    accessible: '#0AA84A',
    unread: 'rgba(7, 244, 104, 0.1)',
    pressed: '#06DC5E',
  }),
};

export const GlacenTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Glacen,
  background: { localImage: glacen, backgroundOpacity: 0.25 },
  coreColors: withAccent('#38F7EC', {
    accessible: '#33A39C',
    unread: 'rgba(56, 247, 236, 0.1)',
    pressed: '#32DED4',
  }),
};

/**
 * The accent doubles as the accessible colour here; the other accent themes give a darker one.
 */
export const QuarrenTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Quarren,
  background: { localImage: quarren, backgroundOpacity: 0.2 },
  coreColors: withAccent('#FF5838', {
    accessible: '#FF5838',
    unread: 'rgba(255, 88, 56, 0.1)',
    pressed: '#E64F32',
  }),
};

/**
 * `accessible` is much darker than the accent, 151, 151, 7 against 255, 255, 0.
 */
export const ScrimmoTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Scrimmo,
  background: { localImage: scrimmo, backgroundOpacity: 0.2 },
  coreColors: withAccent('#FFFF00', {
    accessible: '#979707',
    unread: 'rgba(255,255,0,0.1)',
    pressed: '#E6E600',
  }),
};

export const AshvaleTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Ashvale,
  background: { localImage: ashvale, backgroundOpacity: 0.15 },
  coreColors: withAccent('#FF3C00', {
    accessible: '#972907',
    unread: 'rgba(255,60,0,0.1)',
    pressed: '#E63600',
  }),
};

/**
 * Reuses the default theme's gradient, tinted white and at half opacity. The colours not listed,
 * such as `ModalBackground`, come from the palette and not from `DefaultTheme`.
 */
export const DarkTheme: Theme = {
  ...defaultThemeSettings,
  id: TovakThemeId.Dark,
  background: { localImage: gradient, contain: true, backgroundOpacity: 0.5, tintColor: 'white' },
  showBlurredBackgroundsOnScreens: true,
  coreColors: {
    ...defaultCoreColors,
    [CoreColor.Background]: '#121212',
    [CoreColor.Primary]: '#3567FD',
    [CoreColor.PrimaryAccessible]: '#3567FD',
    [CoreColor.UnreadBackgroundColor]: 'rgba(53, 103, 253, 0.1)',
    [CoreColor.SurfaceSecondary]: '#393A3F',
    [CoreColor.TextColorAccent]: '#589AFF',
    [CoreColor.TextIconOnPrimary]: '#FFFFFF',
    [CoreColor.ButtonPrimary]: '#3567FD',
    [CoreColor.ButtonPrimaryPressed]: '#1D47EC',
    [CoreColor.ButtonPrimaryDisabled]: 'rgba(37, 90, 246, 0.64)',
    [CoreColor.ButtonFab]: '#3567FD',
    [CoreColor.ChatUserBackground]: '#3567FD',
    [CoreColor.ChatReplyUserBackground]: 'rgba(53, 103, 253, 0.75)',
  },
};

/**
 * The type demands an entry for each id, so a new id doesn't compile without its theme.
 * `findTheme` compares the record's own `id` and ignores the key, so the two must agree. It
 * doesn't consult `activeThemeIds` either: a theme taken off that list is still restored for users
 * who had chosen it.
 */
export const themes: Readonly<Record<TovakThemeId, Theme>> = {
  [TovakThemeId.Default]: DefaultTheme,
  [TovakThemeId.Veldra]: VeldraTheme,
  [TovakThemeId.Glacen]: GlacenTheme,
  [TovakThemeId.Quarren]: QuarrenTheme,
  [TovakThemeId.Scrimmo]: ScrimmoTheme,
  [TovakThemeId.Ashvale]: AshvaleTheme,
  [TovakThemeId.Dark]: DarkTheme,
};

/** The themes that the user may choose, in the order in which they are offered. */
export const activeThemeIds: readonly TovakThemeId[] = [
  TovakThemeId.Default,
  TovakThemeId.Ashvale,
  TovakThemeId.Veldra,
  TovakThemeId.Glacen,
  TovakThemeId.Quarren,
  TovakThemeId.Scrimmo,
  TovakThemeId.Dark,
];
