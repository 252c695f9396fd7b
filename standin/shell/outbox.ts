/*
 * Gathers responses and binding events in order until deliver passes them to the listeners
 * registered for 'asyncCall'.
 */
import type { BindingEvent, CallResponse, Delivery } from '#/bridge/NativeApi';
import type { NativeEvents, OnNativeEvent } from '#/platform/tovakMobileModule';

const listeners = new Map<keyof NativeEvents, Set<(event: never) => void>>();

export const onNativeEvent: OnNativeEvent = (name, listener) => {
  const ofName = listeners.get(name) ?? new Set();
  listeners.set(name, ofName.add(listener));
  // Calling it again does no harm, as the listener is then already gone.
  return () => ofName.delete(listener);
};

export function raise<Name extends keyof NativeEvents>(name: Name, event: NativeEvents[Name]): void {
  listeners.get(name)?.forEach((listener) => listener(event as never));
}

let deliveries: Delivery[] = [];

export const sendResponse = (response: CallResponse) => deliveries.push(['asyncJsCallResponse', response]);
export const sendEvent = (event: BindingEvent) => deliveries.push(['onJsBindingEvent', event]);

/** Hands everything that has gathered to the app. */
export function deliver(): void {
  // The list is swapped before the loop. What a listener sends while it is being called lands in
  // the new list and waits for the next delivery.
  const ready = deliveries;
  deliveries = [];
  for (const [funcName, args] of ready) raise('asyncCall', { funcName, args });
}
