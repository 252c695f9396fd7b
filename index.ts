import '#/platform/expoGlobals';
import 'expo';
import { AppRegistry } from 'react-native';
import { App } from '#/app/App';
import { mountRoot } from '#/platform/mountRoot';

AppRegistry.registerComponent('TovakApp', () => App);
mountRoot('TovakApp');
