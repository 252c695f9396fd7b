import {
  CommonActions,
  createNavigationContainerRef,
  StackActions,
  type ParamListBase,
  type Route,
} from '@react-navigation/native';
import type { ScreenName, TabName } from '#/base/routeNames';

export const navigationRef = createNavigationContainerRef<ParamListBase>();

/** Shows a route from anywhere. Before navigation is ready it does nothing. */
export function globalNavigate(route: ScreenName | TabName, params?: object): void {
  if (!navigationRef.isReady()) return;
  // Returning to a screen that is open already, rather than opening it twice.
  navigationRef.dispatch(CommonActions.navigate({ name: route, params, pop: true }));
}

/** Goes back to a route of the root stack, closing every screen above it. */
export function globalPopTo(route: ScreenName, params: object): void {
  if (navigationRef.isReady()) navigationRef.dispatch(StackActions.popTo(route, params));
}

export function getCurrentRoute(): Route<string> | undefined {
  return navigationRef.isReady() ? navigationRef.getCurrentRoute() : undefined;
}
