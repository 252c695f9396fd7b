import '#/platform/expoGlobals';
import 'expo';
// Others read what it defines without importing it.
import '#/base/buildFlags';
// Asks the splash to stay, which has to come before the first view.
import '#/platform/bootSplash';
import { AppRegistry } from 'react-native';
import { mountRoot } from '#/platform/mountRoot';
import { App } from './App';

export function main(): void {
  AppRegistry.registerComponent('TovakApp', () => App);
  mountRoot('TovakApp');
}
