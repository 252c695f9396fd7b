/*
 * Turns a table of route names and components into stack screens, and holds the developer routes
 * that the signed-in and signed-out stacks share.
 */
import type { ComponentType, ReactElement } from 'react';
import { ScreenName } from '#/base/routeNames';
import { isProductionStoreBuild } from '#/device/environment';
import type { RouteParams, ScreenProps } from '#/overlays/routeParams';
import type { Tolva } from '#/state';
import { later } from '../later';

/**
 * Ties each component to the params of its own route, a check that the cast in screensOf drops.
 */
export type ScreenTable = { [Name in keyof RouteParams]?: ComponentType<ScreenProps<Name>> };

/** Also beside the login screen. */
const devScreens: ScreenTable = {
  [ScreenName.DevConfig]: later('DevConfigScreen'),
  [ScreenName.DevGuide]: later('DevGuideScreen'),
  [ScreenName.DevLog]: later('DevLogScreen'),
};

interface StackNavigator {
  Screen: (props: { name: string; component: ComponentType }) => ReactElement | null;
}

export const screensOf = (table: ScreenTable) => (Stack: StackNavigator) =>
  Object.entries(table).map(([name, component]) => (
    <Stack.Screen key={name} name={name} component={component as ComponentType} />
  ));

/**
 * A production store build gets an empty list, so these routes do not exist there.
 */
export const allDevSubScreens = (Stack: StackNavigator, tolva: Tolva) =>
  isProductionStoreBuild(tolva) ? [] : screensOf(devScreens)(Stack);
