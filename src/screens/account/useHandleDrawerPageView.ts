/*
 * Keeps page-view reports in step with a navigation drawer. One effect turns changes of the
 * drawer's status into reports, another closes the drawer when a pushed route has arrived, and a
 * shared flag tells a close caused by such a route from one by the user.
 */
import { type DrawerContentComponentProps, useDrawerStatus } from '@react-navigation/drawer';
import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import type { ScreenName } from '#/base/routeNames';
import { globalNavigate } from '#/overlays/navigation';
import type { RouteParams } from '#/overlays/routeParams';
import { pushEndEvent } from '#/platform/pushEndEvent';
import { usePageViewState } from '#/telemetry/pageViews';
import { usePrevious } from '#/ui/hooks/usePrevious';

/**
 * Keeps the names of routes whose params may be undefined. One that needs params maps to never and
 * so drops out of the union.
 */
type PlainRoute = {
  [Name in keyof RouteParams]: undefined extends RouteParams[Name] ? Name : never;
}[keyof RouteParams];

/**
 * Reports the open drawer as a page, and the one beneath it again when the drawer closes. The returned function opens a
 * route over the drawer, which closes once it is out of sight.
 */
export function useHandleDrawerPageView(
  navigation: DrawerContentComponentProps['navigation'],
  rootNavigation: NavigationProp<ParamListBase>,
  page: ScreenName,
): (route: PlainRoute) => void {
  const pageViews = usePageViewState();
  // A ref, since the effect and the listener need its latest value and no render depends on it.
  const isRouteOnItsWay = useRef(false);
  const status = useDrawerStatus();
  const previousStatus = usePrevious(status);

  useEffect(() => {
    // The effect also runs when the page changes, and without this check that would count as
    // another opening or closing.
    if (previousStatus === undefined || previousStatus === status) return;
    if (status === 'open') pageViews.handlePageView(page);
    else if (isRouteOnItsWay.current) isRouteOnItsWay.current = false;
    else pageViews.handleGotoPreviousPageView();
  }, [page, pageViews, previousStatus, status]);

  useEffect(
    () =>
      (rootNavigation.addListener as (event: string, listener: () => void) => () => void)(
        pushEndEvent,
        () => {
          if (isRouteOnItsWay.current) navigation.closeDrawer();
        },
      ),
    [navigation, rootNavigation],
  );

  return useCallback((route) => {
    // Set before navigating, so the flag is already there when the push ends.
    isRouteOnItsWay.current = true;
    globalNavigate(route as ScreenName.Settings);
  }, []);
}
