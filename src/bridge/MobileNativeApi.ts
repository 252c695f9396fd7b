/*
 * Carries binding calls to the native module and brings its events back. Asynchronous calls go out
 * with an id, and their answers arrive later as "asyncCall" events, passed on through
 * onCppToJsCalls; immediate calls read their result from the reply.
 */
import { onNativeEvent, tovakMobileModule } from '#/platform/nativeModule';
import { type Delivery, NativeApi } from './NativeApi';

const FUNC_NAME = 'anything';
const RESULT_POSITION = 2;

/** The transport over the phone app's native module. */
export class MobileNativeApi extends NativeApi {
  constructor() {
    super();
    onNativeEvent('asyncCall', ({ funcName, args }) => {
      if (funcName !== 'asyncJsCallResponse' && funcName !== 'onJsBindingEvent') {
        console.error('Got invalid async data', { funcName });
        return;
      }
      // A handler that throws is logged here, so the error doesn't travel back into the event
      // source.
      try {
        this.onCppToJsCalls([[funcName, args] as Delivery]);
      } catch (error) {
        // Never the payload: it can hold the access token.
        console.error('asyncCall', { funcName, error });
      }
    });
  }

  start(onReady: () => void): void {
    // Nothing has to be loaded first, so the transport is ready at once.
    onReady();
  }

  callJsBindingAsync(id: number, service: string, method: string, args: unknown[]): unknown {
    return tovakMobileModule.callAsync({ funcName: FUNC_NAME, args: [service, method, args], id });
  }

  callJsBindingSync(service: string, method: string, args: unknown[]): unknown {
    // The result comes back directly, so no answer has to be matched by id and 0 serves for each
    // call.
    return tovakMobileModule.callSync({ funcName: FUNC_NAME, args: [service, method, args], id: 0 }).args[
      RESULT_POSITION
    ];
  }
}
