import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  StackActions,
  useNavigation,
  useRoute,
  type ParamListBase,
  type Route,
} from '@react-navigation/native';
import { useCallback } from 'react';
import { ScreenName, type TabName } from '#/base/routeNames';
import type { RouteParams } from './routeParams';

export const navigationRef = createNavigationContainerRef<ParamListBase>();

/** Shows a route from anywhere. Before navigation is ready it does nothing. */
export function globalNavigate<Name extends keyof RouteParams>(
  name: Name,
  ...[params]: undefined extends RouteParams[Name] ? [RouteParams[Name]?] : [RouteParams[Name]]
): void {
  if (!navigationRef.isReady()) return;
  // Goes back to a screen that is open already, rather than opening it twice.
  navigationRef.dispatch(CommonActions.navigate(name, params, { pop: true }));
}

/** Goes back to a route of the root stack, closing every screen above it. */
export function globalPopTo<Name extends keyof RouteParams>(name: Name, params: RouteParams[Name]): void {
  if (navigationRef.isReady()) navigationRef.dispatch(StackActions.popTo(name, params));
}

/** Shows a tab, and in it a sub-tab, closing the screens and the drawer in front of it. */
export function showTab(tab: TabName, subTab?: string): void {
  if (!navigationRef.isReady()) return;
  globalPopTo(ScreenName.DrawerContainer, {
    screen: ScreenName.TabContainer,
    params: { screen: tab, ...(subTab && { params: { defaultTab: { tab: subTab } } }) },
  });
  navigationRef.dispatch(DrawerActions.closeDrawer());
}

/** The focused route, nested navigators included. */
export function getCurrentRoute(): Route<string> | undefined {
  return navigationRef.isReady() ? navigationRef.getCurrentRoute() : undefined;
}

/** Closes the screen that calls it, and no other: those that were opened on top of it meanwhile stay. */
export function useCloseScreen(): () => void {
  const navigation = useNavigation();
  const { key: source } = useRoute();
  return useCallback(() => {
    const { key: target, routes } = navigation.getState() ?? {};
    if (routes?.some(({ key }) => key === source)) {
      navigation.dispatch({ ...StackActions.pop(), source, target });
    }
  }, [navigation, source]);
}
