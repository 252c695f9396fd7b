/** Answer of an asynchronous call. */
export interface CallResponse {
  id: number;
  result?: unknown;
  error?: { message: string; errorCode?: string; cause?: unknown };
}

/** Something a native service raised: one of its events, or what a stream that was opened under `stream` delivers. */
export type BindingEvent =
  | { event: string; payload: unknown }
  | { stream: number; data: unknown }
  | { stream: number; error: { message: string } }
  | { stream: number; end: true };

/** What the native side sends: a name with its payload. */
export type Delivery = ['asyncJsCallResponse', CallResponse] | ['onJsBindingEvent', BindingEvent];

/** The transport under the bindings. It carries calls of (service, method, arguments) and brings deliveries back. */
export abstract class NativeApi {
  /** Set by the bindings that run on this transport. */
  onCppToJsCalls: (deliveries: Delivery[]) => void = () => {};

  abstract start(onReady: () => void): void;
  abstract callJsBindingAsync(id: number, service: string, method: string, args: unknown[]): unknown;
  abstract callJsBindingSync(service: string, method: string, args: unknown[]): unknown;
}
