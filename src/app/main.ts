import '#/platform/expoGlobals';
import 'expo';
// Others read what it defines without importing it.
import '#/base/buildFlags';
import { AppRegistry } from 'react-native';
import { mountRoot } from '#/platform/mountRoot';
import { App } from './App';

export function main(): void {
  AppRegistry.registerComponent('TovakApp', () => App);
  mountRoot('TovakApp');
}
