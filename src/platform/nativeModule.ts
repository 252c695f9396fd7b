/*
 * Looks up the phone app's native module once, on import, and hands out its calls and its events.
 */
import { NativeEventEmitter, TurboModuleRegistry, type NativeModule, type TurboModule } from 'react-native';
import type { OnNativeEvent, TovakMobileModule } from './tovakMobileModule';

/**
 * Throws during import when no such module is registered.
 */
const module = TurboModuleRegistry.getEnforcing<TurboModule & NativeModule & TovakMobileModule>(
  'TovakMobileModule',
);
const events = new NativeEventEmitter(module);

export const tovakMobileModule: TovakMobileModule = module;

export const onNativeEvent: OnNativeEvent = (name, listener) => {
  const subscription = events.addListener(name, listener as (event: unknown) => void);
  return () => subscription.remove();
};
