/*
 * Drives the bindings over a fake transport that records asynchronous calls and lets a test
 * deliver answers and events by hand. A test makes a call, reads its id from the record and
 * delivers an answer under that id. Streams add a second number, found in the arguments of the
 * opening call, under which their items, errors and end arrive.
 */
import { type Delivery, NativeApi } from './NativeApi';
import { initTovakMobile, TovakJsBindings } from './TovakJsBindings';

// The clock is faked for the whole file, so deadlines pass only when a test advances it.
jest.useFakeTimers();

/**
 * Stands in for the native side. Two methods refuse in different ways, one by throwing and one by
 * a rejected promise, and neither is recorded; other calls stay open until a test delivers their
 * answer.
 */
class FakeApi extends NativeApi {
  readonly calls: { id: number; name: string; args: unknown[] }[] = [];
  answerSync: (name: string) => unknown = () => undefined;

  start(onReady: () => void): void {
    onReady();
  }
  callJsBindingAsync(id: number, service: string, method: string, args: unknown[]): unknown {
    if (method === 'logout') throw new Error('The module is gone');
    if (method === 'getTokenInfo') return Promise.reject(new Error('The module refuses'));
    this.calls.push({ id, name: `${service}.${method}`, args });
    return undefined;
  }
  callJsBindingSync(service: string, method: string): unknown {
    return this.answerSync(`${service}.${method}`);
  }
  deliver(...deliveries: Delivery[]): void {
    this.onCppToJsCalls(deliveries);
  }
}

const setUp = () => {
  const api = new FakeApi();
  return { api, bindings: new TovakJsBindings(api) };
};

test('answers find their calls in any order', async () => {
  const { api, bindings } = setUp();
  const first = bindings.Identity.getStatus({});
  const second = bindings.Vendra.GetProduct({ locale: 'en-US' });
  const third = bindings.Identity.login({ bypassLoginPage: false });
  // The ids stand in the order of the calls, so ids[2] belongs to the sign-in.
  const ids = api.calls.map(({ id }) => id);
  // One batch answers the third call and then the second; the first is answered last, so matching
  // by order would fail.
  api.deliver(
    ['asyncJsCallResponse', { id: ids[2]!, error: { message: 'onBrowserCancel()', errorCode: '4001' } }],
    ['asyncJsCallResponse', { id: ids[1]!, result: 'product' }],
  );
  api.deliver(['asyncJsCallResponse', { id: ids[0]!, result: 'status' }]);
  await expect(first).resolves.toBe('status');
  await expect(second).resolves.toBe('product');
  await expect(third).rejects.toMatchObject({ message: 'onBrowserCancel()', errorCode: '4001' });
});

test('a call that the transport refuses rejects, at once or later', async () => {
  await expect(setUp().bindings.Identity.getTokenInfo({})).rejects.toThrow('The module refuses');
  await expect(setUp().bindings.Identity.logout({})).rejects.toThrow('The module is gone');
});

test('a call that is never answered fails after 30 s, except the sign-in, for which the person takes their time', async () => {
  const { bindings } = setUp();
  const failed = jest.fn();
  bindings.Friends.ListFriends({}).catch(() => void failed('ListFriends'));
  bindings.Identity.login({ bypassLoginPage: false }).catch(() => void failed('login'));
  // The async form also lets promise callbacks run between timers, so a rejection can reach its
  // catch.
  await jest.advanceTimersByTimeAsync(29_000);
  expect(failed).not.toHaveBeenCalled();
  // 629 s have passed by now: far beyond the 30 s of an ordinary call, yet the sign-in is still
  // waiting.
  await jest.advanceTimersByTimeAsync(600_000);
  expect(failed.mock.calls).toEqual([['ListFriends']]);
});

test('an immediate call answers at once, and a native event reaches its subscribers', () => {
  const { api, bindings } = setUp();
  // The fake gives undefined for other names, so the result proves which service and method were
  // asked for.
  api.answerSync = (name) =>
    name === 'PresenceSession.hasPresenceSession' ? { hasSession: true } : undefined;
  expect(bindings.PresenceSession.hasPresenceSession({})).toEqual({ hasSession: true });

  const onSignIn = jest.fn();
  const unsubscribe = bindings.Identity.userAuthenticated.subscribe(onSignIn);
  const event: Delivery = [
    'onJsBindingEvent',
    { event: 'TovakJsBindings.Identity.userAuthenticated', payload: {} },
  ];
  api.deliver(event);
  unsubscribe();
  // The same event again, after unsubscribing, must not raise the count.
  api.deliver(event);
  expect(onSignIn).toHaveBeenCalledTimes(1);
});

describe('a stream', () => {
  // Opens a stream and brings it to the point where the native side has accepted it. Subscribers
  // are attached before the start, so no early item is missed.
  const open = async () => {
    const { api, bindings } = setUp();
    const stream = bindings.PresenceSession.attachToPresenceSession({});
    const seen: unknown[] = [];
    stream.data.subscribe((item) => seen.push(item));
    stream.error.subscribe((error) => seen.push(error.message));
    stream.end.subscribe(() => seen.push('end'));
    // Creating the stream sends nothing; only start does.
    expect(api.calls).toEqual([]);
    stream.start();
    const [{ id, args }] = api.calls as [(typeof api.calls)[number]];
    api.deliver(['asyncJsCallResponse', { id, result: {} }]);
    // The answer settles a promise, and these two turns let the code that waits for it run before
    // events are delivered.
    await Promise.resolve();
    await Promise.resolve();
    return { api, stream, seen, number: args[1] as number };
  };

  test('delivers its items until its end, and needs no closing on the native side then', async () => {
    const { api, stream, seen, number } = await open();
    // All three come in one batch, and the item after the end is dropped.
    api.deliver(
      ['onJsBindingEvent', { stream: number, data: 'one' }],
      ['onJsBindingEvent', { stream: number, end: true }],
      ['onJsBindingEvent', { stream: number, data: 'late' }],
    );
    stream.close();
    expect(seen).toEqual(['one', 'end']);
    // The one call is the opening; closing a stream that has already ended sends no second one.
    expect(api.calls).toHaveLength(1);
  });

  test('that fails is over: an error, then the end', async () => {
    const { api, seen, number } = await open();
    api.deliver(['onJsBindingEvent', { stream: number, error: { message: 'offline' } }]);
    // Only the error was delivered, so the end that follows it comes from the bindings.
    expect(seen).toEqual(['offline', 'end']);
  });

  test('is given up on the native side when it is closed, and delivers nothing more', async () => {
    const { api, stream, seen, number } = await open();
    stream.close();
    api.deliver(['onJsBindingEvent', { stream: number, data: 'late' }]);
    expect(seen).toEqual([]);
    // Closing early sends a call named after the opening one with "End" added, and the stream's
    // number tells which stream to give up.
    expect(api.calls.at(-1)).toMatchObject({
      name: 'PresenceSession.attachToPresenceSessionEnd',
      args: [number],
    });
  });
});

test('the call entry can be wrapped, and sees every call by its full name', () => {
  const { bindings } = setUp();
  // The original entry is kept, so the wrapper can note the name and then pass the call on
  // unchanged.
  const entry = bindings._asyncCallback;
  const seen: string[] = [];
  bindings._asyncCallback = (name, args, onDone) => {
    seen.push(name);
    entry(name, args, onDone);
  };
  // No answer is ever delivered here, so the promise is left alone.
  void bindings.Friends.ListFriends({});
  expect(seen).toEqual(['TovakJsBindings.Friends.ListFriends']);
});

test('the pump ticks the registered bindings', () => {
  const { api, bindings } = setUp();
  // Registering is what lets the pump, which is given no bindings, find this one.
  bindings.registerBinding();
  const ticked = jest.fn();
  api.answerSync = ticked;
  initTovakMobile(false).tick();
  // A tick reaches the transport as an immediate call, so the replaced answerSync sees its name.
  expect(ticked).toHaveBeenCalledWith('TovakMobile.tick');
});
