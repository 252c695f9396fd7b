/*
 * Answers the app's calls to its native module inside the browser. A call names a service and a
 * method; run looks them up in a table that mixes objects living here with services of the server
 * API. Results, errors and stream events are put in the outbox and reach the app when it makes a
 * sync call to TovakMobile. Identity supplies the token and persona that the server API, the
 * presence session and the push socket use, and signing out ends the latter two.
 */
import { setting } from '#/base/settings';
import { toError } from '#/base/toError';
import type { BindingEvent } from '#/bridge/NativeApi';
import { DevserviceGrpcApi } from '#/net/devservice/DevserviceGrpcApi';
import { DevserviceSearchService } from '#/net/devservice/DevserviceSearchService';
import { GrpcError, GrpcStatus } from '#/net/GrpcError';
import type { Environment, TovakMobileModule } from '#/platform/tovakMobileModule';
import { BaseStream } from '#/streams/BaseStream';
import { Identity } from './Identity';
import { Notifications, open, type PushMessage } from './Notifications';
import { deliver, onNativeEvent, raise, sendEvent, sendResponse } from './outbox';
import { PresenceSession } from './PresenceSession';
import { SocketStreamClient } from './SocketStreamClient';

export { onNativeEvent };

let locale = 'en-US';
/**
 * The callback names constants that are declared further down. That works because it runs at
 * sign-out, long after they are set.
 */
const identity = new Identity(() => {
  presenceSession.forget();
  void notifications.unregisterDevice({});
});
let serverApi: DevserviceGrpcApi | undefined;
/** Nobody calls it before signing in, so the first screen need not wait for its messages' code. */
const server = () =>
  (serverApi ??= new DevserviceGrpcApi(
    new SocketStreamClient(location.host, location.protocol === 'https:', identity.headers),
  ));
const presenceSession = new PresenceSession(() => server().PresenceService, {
  persona: identity.persona,
  // A function rather than the value, so a session created after changeLocale is sent the new
  // locale.
  locale: () => locale,
});
const notifications = new Notifications(identity.accessToken);

/** What lives on the device; the server answers for the rest. */
const services: Readonly<Record<string, object>> = {
  Identity: identity,
  PresenceSession: presenceSession,
  Notifications: notifications,
  Utilities: {
    changeLocale: (request: { locale: string }) => {
      locale = request.locale;
      return {};
    },
  },
  // A getter, as are those below: a plain property would call server() while this table is being
  // built, and so create the API before it is needed.
  get Friends() {
    return server().Friends;
  },
  get FriendsNotificationsService() {
    return server().FriendsNotificationsService;
  },
  get Invites() {
    return server().Invites;
  },
  get BlockService() {
    return server().Block;
  },
  get FavoriteFriendsService() {
    return server().Favorites;
  },
  get GameInvite() {
    return server().GameInviteService;
  },
  get PlayerCardService() {
    return server().PlayerCardService;
  },
  get PlayerSearch() {
    return new DevserviceSearchService(server());
  },
  get Vendra() {
    return server().CrossplayVendraService;
  },
};

const streams = new Map<number, BaseStream<unknown>>();

/** The phone app's native part, as far as the app can tell. */
export const tovakMobileModule: TovakMobileModule = {
  initApp: (config) => {
    locale = String(config.locale);
    return { environment: setting('environment', 'dev') as Environment };
  },

  // Once the map is empty, a late end or error of a stream finds no entry in finish and sends
  // nothing.
  shutdown: () => {
    streams.forEach((stream) => stream.close());
    streams.clear();
  },

  callAsync: ({ args: [service, method, args], id }) => {
    answer(String(service), String(method), args as unknown[]).then(
      (result) => sendResponse({ id, result }),
      (error: unknown) => sendResponse({ id, error: describe(error) }),
    );
  },

  callSync: ({ args: [service, method, args] }) => {
    // The app's signal to hand over what has gathered. Any other service is run on the spot, and
    // what it throws goes straight to the caller.
    if (service === 'TovakMobile') deliver();
    else return { args: [service, method, run(String(service), String(method), args as unknown[])] };
    return { args: [service, method, undefined] };
  },
};

function run(service: string, method: string, args: unknown[]): unknown {
  // The function is taken off its service and called without it, so this is lost. Methods served
  // from here must be arrow fields, as in Identity, or not use this.
  const call = (services[service] as Record<string, unknown> | undefined)?.[method];
  if (typeof call !== 'function') throw new Error(`${service}.${method} is not served`);
  return (call as (...args: unknown[]) => unknown)(...args);
}

/** A stream is opened under the number that comes with its request, and given up by the method's "End". */
async function answer(service: string, method: string, args: unknown[]): Promise<unknown> {
  // For example attachToPresenceSessionEnd with [12] closes stream 12. A number that is no longer
  // open is no error.
  if (method.endsWith('End')) {
    const id = args[0] as number;
    streams.get(id)?.close();
    streams.delete(id);
    return {};
  }
  const [request, streamId] = args;
  // Local methods return plain values or promises; await takes both, and turns what run throws
  // into a rejection.
  const result = await run(service, method, [request]);
  if (!(result instanceof BaseStream)) return result;
  const stream = streamId as number;
  const finish = (event: BindingEvent) => {
    // delete is true just once per entry, so an error followed by an end reaches the app as one
    // closing event, and a stream the app has given up sends none.
    if (streams.delete(stream)) sendEvent(event);
  };
  streams.set(stream, result);
  // All three subscriptions come before start, so that nothing the stream sends at once is missed.
  result.data.subscribe((data) => sendEvent({ stream, data }));
  result.error.subscribe((error) => finish({ stream, error: describe(error) }));
  result.end.subscribe(() => finish({ stream, end: true }));
  result.start();
  return {};
}

/** A failure in the words of the phone app's native part. */
function describe(error: unknown): { message: string } {
  if (!(error instanceof GrpcError)) return { message: toError(error).message };
  // gRPC percent-encodes this trailer. With code 5 and "not%20here" the message becomes
  // "NOT_FOUND(5) not here [5] (pelk::GRpcStatusCodeError)". An empty or absent trailer falls back
  // to the error's own message.
  const reason = decodeURIComponent(error.trailers['grpc-message'] ?? '') || error.message;
  return {
    message: `${GrpcStatus[error.code]}(${error.code}) ${reason} [${error.code}] (pelk::GRpcStatusCodeError)`,
  };
}

/** For trying things out from the browser's console, and for journeys. */
Object.assign(globalThis, {
  standin: {
    /** A notification that the person taps. */
    openPush: (message: PushMessage) => open(message),
    receivePush: notifications.receive,
    refreshToken: identity.refresh,
    /** As when the account is signed out elsewhere. */
    signOut: () => identity.logout({}),
    // Goes to the listeners directly, without waiting in the outbox for a delivery.
    assert: (message: string) => raise('assert', { message }),
  },
});
