/*
 * Gives each colour token its default value. The scales hold literal colours, the status and
 * semantic groups partly borrow from them, and `defaultCoreColors` merges everything into one
 * record that the themes spread and then override. Borrowing happens once, when the module loads,
 * so the scales must be declared before the groups that read them. A theme that overrides a scale
 * token doesn't change the semantic tokens that took their value from it.
 */
import { CoreColor } from './colors';

/**
 * Runs from light to dark as the number grows, as do the other opaque scales below.
 */
export const neutralColors = {
  [CoreColor.Neutral50]: '#F7F8F9',
  [CoreColor.Neutral100]: '#F1F2F4',
  [CoreColor.Neutral200]: '#DADBDF',
  [CoreColor.Neutral300]: '#C2C4CA',
  [CoreColor.Neutral400]: '#A9ACB4',
  [CoreColor.Neutral500]: '#90939D',
  [CoreColor.Neutral600]: '#787B86',
  [CoreColor.Neutral700]: '#61636E',
  [CoreColor.Neutral800]: '#4D5264',
  [CoreColor.Neutral900]: '#383C4A',
  [CoreColor.Neutral1000]: '#22252E',
} as const;

/**
 * The step with `Alpha75` is `NeutralDark500` at three quarters opacity: `#393A3F` is 57, 58, 63
 * in decimal. Change both together. The groups below read these by plain name, such as
 * `neutralDarkColors.NeutralDark700`, which works because each token's value equals its name.
 */
export const neutralDarkColors = {
  [CoreColor.NeutralDark100]: '#B2B4BC',
  [CoreColor.NeutralDark200]: '#7A7C84',
  [CoreColor.NeutralDark300]: '#6C6E77',
  [CoreColor.NeutralDark400]: '#46484E',
  [CoreColor.NeutralDark500]: '#393A3F',
  [CoreColor.NeutralDark500Alpha75]: 'rgba(57, 58, 63, 0.75)',
  [CoreColor.NeutralDark600]: '#303135',
  [CoreColor.NeutralDark700]: '#292A2D',
  [CoreColor.NeutralDark800]: '#232326',
  [CoreColor.NeutralDark900]: '#1A1B1C',
  [CoreColor.NeutralDark1000]: '#141414',
  [CoreColor.NeutralDark1100]: '#000000',
} as const;

/**
 * A separate scale from the two neutral ones, though they touch: `Grey500` has the same value as
 * `NeutralDark100`.
 */
export const greyColors = {
  [CoreColor.Grey100]: '#F0F0F2',
  [CoreColor.Grey200]: '#E0E1E4',
  [CoreColor.Grey300]: '#D1D2D7',
  [CoreColor.Grey400]: '#C1C3C9',
  [CoreColor.Grey500]: '#B2B4BC',
  [CoreColor.Grey600]: '#8E9096',
  [CoreColor.Grey700]: '#5E5E64',
  [CoreColor.Grey800]: '#47484B',
  [CoreColor.Grey900]: '#242426',
} as const;

/**
 * `Green500` has the same value as `StatusOnline` and `SystemSuccess`, which repeat the literal,
 * so a change here doesn't reach them.
 */
export const greenColors = {
  [CoreColor.Green100]: '#D2F8B9',
  [CoreColor.Green200]: '#B9F190',
  [CoreColor.Green300]: '#9EE761',
  [CoreColor.Green400]: '#7FE633',
  [CoreColor.Green500]: '#57D703',
  [CoreColor.Green600]: '#4BBE02',
  [CoreColor.Green700]: '#3FA102',
  [CoreColor.Green800]: '#348502',
  [CoreColor.Green900]: '#2B6B01',
} as const;

/**
 * `Red500` is likewise repeated as a literal in `StatusBusy` and `RedPrimary`.
 */
export const redColors = {
  [CoreColor.Red100]: '#F7D2D2',
  [CoreColor.Red200]: '#F9AFAF',
  [CoreColor.Red300]: '#FB8D8D',
  [CoreColor.Red400]: '#FD6A6A',
  [CoreColor.Red500]: '#FF4747',
  [CoreColor.Red600]: '#CC3939',
  [CoreColor.Red700]: '#992B2B',
  [CoreColor.Red800]: '#661C1C',
  [CoreColor.Red900]: '#330E0E',
} as const;

/**
 * White whose alpha is the step divided by 1000: `TransparentLight50` is 0.05 and
 * `TransparentLight800` is 0.8. What shows depends on the colour behind.
 */
export const transparentLightColors = {
  [CoreColor.TransparentLight50]: 'rgba(255, 255, 255, 0.05)',
  [CoreColor.TransparentLight100]: 'rgba(255, 255, 255, 0.1)',
  [CoreColor.TransparentLight200]: 'rgba(255, 255, 255, 0.2)',
  [CoreColor.TransparentLight300]: 'rgba(255, 255, 255, 0.3)',
  [CoreColor.TransparentLight400]: 'rgba(255, 255, 255, 0.4)',
  [CoreColor.TransparentLight500]: 'rgba(255, 255, 255, 0.5)',
  [CoreColor.TransparentLight600]: 'rgba(255, 255, 255, 0.6)',
  [CoreColor.TransparentLight700]: 'rgba(255, 255, 255, 0.7)',
  [CoreColor.TransparentLight800]: 'rgba(255, 255, 255, 0.8)',
  [CoreColor.TransparentLight900]: 'rgba(255, 255, 255, 0.9)',
} as const;

/**
 * The same alpha steps over black: `TransparentDark200` is 0.2.
 */
export const transparentDarkColors = {
  [CoreColor.TransparentDark50]: 'rgba(0, 0, 0, 0.05)',
  [CoreColor.TransparentDark100]: 'rgba(0, 0, 0, 0.1)',
  [CoreColor.TransparentDark200]: 'rgba(0, 0, 0, 0.2)',
  [CoreColor.TransparentDark300]: 'rgba(0, 0, 0, 0.3)',
  [CoreColor.TransparentDark400]: 'rgba(0, 0, 0, 0.4)',
  [CoreColor.TransparentDark500]: 'rgba(0, 0, 0, 0.5)',
  [CoreColor.TransparentDark600]: 'rgba(0, 0, 0, 0.6)',
  [CoreColor.TransparentDark700]: 'rgba(0, 0, 0, 0.7)',
  [CoreColor.TransparentDark800]: 'rgba(0, 0, 0, 0.8)',
  [CoreColor.TransparentDark900]: 'rgba(0, 0, 0, 0.9)',
} as const;

/**
 * Reachable and away share one yellow, so colour alone can't tell these two apart.
 */
export const statusColors = {
  [CoreColor.StatusOnline]: '#57D703',
  [CoreColor.StatusOffline]: neutralDarkColors.NeutralDark100,
  [CoreColor.StatusBusy]: '#FF4747',
  [CoreColor.StatusReachable]: '#FFC700',
  [CoreColor.StatusAway]: '#FFC700',
  [CoreColor.SystemSuccess]: '#57D703',
} as const;

/**
 * Tokens named by their use. The default primary button is white, so `TextIconOnPrimary` is black;
 * a theme that colours the button has to check that pair, as `DefaultTheme` does by setting both.
 * `Background` borrows `NeutralDark1100` and is therefore black until a theme overrides it.
 */
const semanticColors = {
  [CoreColor.Primary]: '#FFFFFF',
  [CoreColor.PrimaryAccessible]: '#FFFFFF',
  [CoreColor.Secondary]: neutralDarkColors.NeutralDark700,
  [CoreColor.Tertiary]: 'rgba(67, 74, 88, 0.5)',
  [CoreColor.Background]: neutralDarkColors.NeutralDark1100,
  [CoreColor.ModalBackground]: neutralDarkColors.NeutralDark900,
  [CoreColor.SurfaceSecondary]: transparentLightColors.TransparentLight100,
  [CoreColor.ButtonPrimary]: '#FFFFFF',
  [CoreColor.ButtonPrimaryPressed]: '#E6E6E6',
  [CoreColor.ButtonPrimaryDisabled]: transparentLightColors.TransparentLight800,
  [CoreColor.ButtonFab]: '#FFFFFF',
  [CoreColor.ButtonFabPressed]: '#E6E6E6',
  [CoreColor.ToolTipBackground]: transparentLightColors.TransparentLight100,
  [CoreColor.ToolTipBorder]: transparentLightColors.TransparentLight100,
  [CoreColor.CoachMarkToolTipBackground]: '#313233',
  [CoreColor.CoachMarkToolTipBorder]: transparentLightColors.TransparentLight100,
  [CoreColor.TextIconOnPrimary]: '#000000',
  [CoreColor.TextColorAccent]: '#589AFF',
  [CoreColor.TabTextActiveColor]: '#FFFFFF',
  [CoreColor.TabColorBackground]: transparentDarkColors.TransparentDark200,
  [CoreColor.UnreadBackgroundColor]: transparentLightColors.TransparentLight100,
  [CoreColor.ChatUserBackground]: '#FFFFFF',
  [CoreColor.ChatReplyUserBackground]: 'rgba(255, 255, 255, 0.75)',
  [CoreColor.YellowPrimary]: '#FFC700',
  [CoreColor.RedPrimary]: '#FF4747',
  [CoreColor.Transparent]: 'transparent',
  [CoreColor.FoundationLight]: '#FFFFFF',
  [CoreColor.FoundationDark]: '#000000',
  [CoreColor.FoundationShade]: greyColors.Grey400,
  [CoreColor.TextIconLight]: '#FFFFFF',
  [CoreColor.TextIconShade]: neutralColors.Neutral300,
  [CoreColor.TextIconDark]: '#141414',
} as const;

/** Every token's colour where a theme says nothing else. */
export const defaultCoreColors: Readonly<Record<CoreColor, string>> = {
  ...semanticColors,
  ...statusColors,
  ...neutralColors,
  ...neutralDarkColors,
  ...transparentLightColors,
  ...transparentDarkColors,
  ...greyColors,
  ...greenColors,
  ...redColors,
};
