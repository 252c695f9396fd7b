/*
 * Lists the pages of the guide as data: a name, the component to render and, where needed, props
 * for the frame around it. Adding a page means adding an entry here. SubScreen is imported only as
 * a type, so this list doesn't load it at run time.
 */
import type { ComponentProps, ComponentType } from 'react';
import type { SubScreen } from '#/ui/frames/SubScreen';
import {
  Accordions,
  AnimationSamples,
  Haptics,
  IconSamples,
  Inputs,
  Loaders,
  Menus,
  NotificationItems,
  Sheets,
  Texts,
  Tooltips,
} from './componentPages';
import { DevGuideScreenBadges } from './DevGuideScreenBadges';
import { DevGuideScreenButtons } from './DevGuideScreenButtons';
import { DevGuideScreenColors } from './DevGuideScreenColors';
import { DevGuideScreenErrors } from './DevGuideScreenErrors';
import { DevGuideScreenGifs } from './DevGuideScreenGifs';
import { DevGuideScreenModals } from './DevGuideScreenModals';
import { DevGuideScreenToasts } from './DevGuideScreenToasts';

/**
 * One entry of the list. Only the name and the component are required.
 */
export interface DevGuidePage {
  /** Names the page in the list and titles it. */
  screen: string;
  /**
   * Typed without props, so a component that requires some can't be listed.
   */
  component: ComponentType;
  /**
   * Derived from SubScreen's own props, so a name or type that no longer fits there fails to
   * compile here. Partial, because an entry states only what it changes.
   */
  screenProps?: Partial<ComponentProps<typeof SubScreen>>;
}

/**
 * Read-only to its users. The GIF entry is the one that sets screenProps: it turns off the frame's
 * scrolling and padding, while the others leave the frame as it is.
 */
export const devGuidePages: readonly DevGuidePage[] = [
  { screen: 'Accordions', component: Accordions },
  { screen: 'Animations', component: AnimationSamples },
  { screen: 'Badges', component: DevGuideScreenBadges },
  { screen: 'Buttons', component: DevGuideScreenButtons },
  { screen: 'Colors', component: DevGuideScreenColors },
  { screen: 'Errors', component: DevGuideScreenErrors },
  {
    screen: 'GIF Test',
    component: DevGuideScreenGifs,
    screenProps: { scrollDisabled: true, skipPadding: true },
  },
  { screen: 'Haptics', component: Haptics },
  { screen: 'Icons', component: IconSamples },
  { screen: 'Inputs', component: Inputs },
  { screen: 'Loaders', component: Loaders },
  { screen: 'Modals', component: DevGuideScreenModals },
  { screen: 'Notification items', component: NotificationItems },
  { screen: 'Sheets', component: Sheets },
  { screen: 'Texts', component: Texts },
  { screen: 'Menus', component: Menus },
  { screen: 'Toasts', component: DevGuideScreenToasts },
  { screen: 'Tooltips', component: Tooltips },
];
