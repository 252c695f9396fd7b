import { installExpoGlobalPolyfill } from 'expo-modules-core/src/polyfill/dangerous-internal';

/** Modules run when they are first used, so what the Expo modules share has to be there before the first of them. */
installExpoGlobalPolyfill();
