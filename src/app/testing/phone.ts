/*
 * Importing this puts a fake native module in place. Asynchronous calls only queue their answers
 * in the outbox; a synchronous call whose second argument is 'tick' sends them as device events,
 * so no answer arrives without a tick.
 */
import { DeviceEventEmitter, NativeModules } from 'react-native';
import type { NativeCall } from '#/platform/tovakMobileModule';

const account = {
  tokenInfo: { userId: 'juno', accessToken: 't', ageGroup: '', isUnderage: false },
  personaInfo: {
    personaId: 'p',
    displayName: 'Juno',
    devicePlatformId: { id: 'ANDROID' },
    playerNetworkId: { id: 'ORVEL' },
  },
};

/** The native part of a phone on which one account can sign in and nothing else answers. */
class Phone {
  private readonly outbox: [funcName: string, args: unknown][] = [];

  readonly initApp = () => ({ environment: 'dev' });
  readonly shutdown = () => {};
  readonly addListener = () => {};
  readonly removeListeners = () => {};

  readonly callSync = ({ args }: NativeCall) => {
    if (args[1] === 'tick') {
      // The outbox is emptied before the first event goes out, so calls made by a listener wait
      // for the next tick.
      for (const [funcName, event] of this.outbox.splice(0)) {
        DeviceEventEmitter.emit('asyncCall', { funcName, args: event });
      }
    }
    // Keeps service and method and puts an empty object third: ['A', 'b', { x: 1 }] gives ['A',
    // 'b', {}].
    return { args: [...args.slice(0, 2), {}] };
  };

  readonly callAsync = ({ args: [service, method], id }: NativeCall) => {
    const name = `${String(service)}.${String(method)}`;
    const answers: Record<string, unknown> = {
      'Identity.login': {},
      'Identity.getTokenInfo': account,
      'Identity.getPersonaInfo': account,
    };
    // An empty object is truthy, so 'Identity.login' succeeds, while an unlisted name gets the
    // error.
    const result = answers[name];
    const error = { message: `${name} is not served` };
    this.outbox.push(['asyncJsCallResponse', result ? { id, result } : { id, error }]);
    // Queued behind the login's own answer, so one tick delivers the answer first and the event
    // second.
    if (name === 'Identity.login') {
      const event = 'TovakJsBindings.Identity.userAuthenticated';
      this.outbox.push(['onJsBindingEvent', { event, payload: {} }]);
    }
  };
}

// Before the app is loaded, which looks for it at once.
NativeModules.TovakMobileModule = new Phone();
