/*
 * Remembers the current and the previous screen and sends a page view for each known screen it is
 * told of. An event names the new page, the page before it and the seconds spent there, so the
 * route moves first, the event is built from it, and the time stamp is renewed last. Other
 * telemetry code reads the current screen from the same singleton through the untracked getters at
 * the end.
 */
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { crashlyticsLog } from '#/base/crashReports';
import { LOG_INTERNAL } from '#/base/logging';
import { ScreenName, TabName } from '#/base/routeNames';
import { tolvaSingleton, type Tolva } from '#/state';
import { getVeskClient } from './veskClientState';
import {
  getScreenTypeTelemetry,
  screenNameTelemetry,
  subScreenNameTelemetry,
  type TelemetryScreen,
} from './vocabulary';

export function getPageViewContext(current: TelemetryScreen, previous: TelemetryScreen) {
  const subPage = subScreenNameTelemetry[current];
  const fromSubPage = subScreenNameTelemetry[previous];
  // One sub-page is enough for a context, and the other member is then undefined. With neither,
  // the event has no context.
  return subPage || fromSubPage ? { from_sub_pg_id: fromSubPage, sub_pg_id: subPage } : undefined;
}

/** Knows which page the user sees, and reports each one that comes into view. */
export class PageViewTelemetry {
  /**
   * The starting value also serves as the origin of the first page view, unless the route is set
   * before it.
   */
  private currentScreen: TelemetryScreen = TabName.Friends;
  private previousScreen: TelemetryScreen = ScreenName.Unknown;
  private lastPageViewAt = Date.now();
  private readonly isVerbose = isDebugEnabled(DebugFeature.Telemetry);

  constructor(private readonly tolva: Tolva) {}

  get currentTelemetryScreenName(): TelemetryScreen {
    return this.currentScreen;
  }
  get currentTelemetryRoute(): string {
    return screenNameTelemetry[this.currentScreen];
  }
  get previousTelemetryRoute(): string {
    return screenNameTelemetry[this.previousScreen];
  }

  handlePageView(screen: TelemetryScreen): void {
    // Leaves route and time stamp alone, so the time on an unknown screen counts toward the last
    // known page.
    if (screen === ScreenName.Unknown) {
      if (this.isVerbose) LOG_INTERNAL('PageViewTelemetry: Skipping unknown screen name');
      return;
    }
    const now = Date.now();
    // Must come before the event is built: from here on `previousScreen` is the page being left.
    // The duration is in whole seconds, rounded down, so 1,999 ms gives 1.
    this.setCurrentRoute(screen);
    const pageId = this.currentTelemetryRoute;
    const subPageId = subScreenNameTelemetry[screen];

    getVeskClient(this.tolva).triggerPageView({
      fromid: screen === ScreenName.OnboardingWelcome ? 'account_sign_in' : this.previousTelemetryRoute,
      pgdur: Math.floor((now - this.lastPageViewAt) / 1000),
      pgid: pageId,
      context: getPageViewContext(screen, this.previousScreen),
      type: getScreenTypeTelemetry(screen),
    });
    if (this.isVerbose) LOG_INTERNAL('PageViewEvent', { pageId, subPageId });
    this.lastPageViewAt = now;
    crashlyticsLog(`[JS] Screen: ${pageId}, SubScreen: ${subPageId}`);
  }

  handleGotoPreviousPageView(): void {
    // The two screens trade places: after going from A to B this reports A, coming from B, and a
    // second call reports B again. With no known previous screen nothing is sent.
    this.handlePageView(this.previousScreen);
  }

  /**
   * Moves the route without sending an event or touching the time stamp.
   */
  setCurrentRoute(screen: TelemetryScreen): void {
    this.previousScreen = this.currentScreen;
    this.currentScreen = screen;
  }

  /** Time away from the app doesn't count as time on the page. */
  bumpTimestampDueToInactivity(awayMs: number): void {
    // Moves the start of the page forward: a page opened at 10 s, with 30 s away and left at 50 s,
    // counts 10 s and not 40.
    this.lastPageViewAt += awayMs;
  }
}

export const [pageViewState, usePageViewState] = tolvaSingleton({
  debugName: 'pageViewState',
  create: (tolva) => new PageViewTelemetry(tolva),
});

export const getCurrentTelemetryScreenName = (tolva: Tolva): TelemetryScreen =>
  tolva.getUntracked(pageViewState).currentTelemetryScreenName;

export const getCurrentTelemetryScreen = (tolva: Tolva): string =>
  tolva.getUntracked(pageViewState).currentTelemetryRoute;
