import type { ConnectToPresenceSessionResponse } from '#/proto/pelk/social/presence/v1/presence';
import { BaseStream } from '#/streams/BaseStream';
import { GrpcError, GrpcStatus } from '../GrpcError';
import { createPresenceSessionApi } from './presenceSessionApi';

type Groups = Parameters<typeof createPresenceSessionApi>;

/** A presence service that numbers its sessions and notes what it is asked. */
function setUp({ failures = 0 } = {}) {
  const asked: unknown[] = [];
  const connection = new BaseStream<ConnectToPresenceSessionResponse>();
  connection.onStart(() => () => void asked.push('connection closed'));
  const note = (name: string) => (request: { presenceSessionToken?: unknown }) => {
    asked.push([name, request.presenceSessionToken]);
    return Promise.resolve({});
  };
  let sessions = 0;
  const presence = {
    CreatePresenceSession: () => Promise.resolve({ presenceSessionToken: `token ${++sessions}` }),
    DeletePresenceSession: note('delete'),
    UpdatePresenceSession: note('show'),
    PartialUpdatePresenceSession: note('update'),
    ConnectToPresenceSession: (request: object) => {
      asked.push(['connect', request]);
      return connection;
    },
  };
  const identity = {
    getPersonaInfo: () =>
      failures-- > 0 ? Promise.reject(new Error('offline')) : Promise.resolve({ personaInfo: {} }),
  };
  const api = createPresenceSessionApi(presence as unknown as Groups[0], identity as unknown as Groups[1]);
  return { api, asked, connection };
}

const settle = () => new Promise((resolve) => setImmediate(resolve));

test('a failed first token is asked for again', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { api, asked } = setUp({ failures: 1 });
  await settle();
  await api.partialUpdatePresence({});
  expect(asked).toEqual([['update', 'token 1']]);
});

test('a deleted session is not used further, and only one is deleted', async () => {
  const { api, asked } = setUp();
  await api.createPresence({ appearOffline: true });
  expect(api.hasPresenceSession()).toEqual({ hasSession: true });
  const detached = api.detachFromPresenceSession();
  expect(api.hasPresenceSession()).toEqual({ hasSession: false });
  await detached;
  await api.shutdownPresenceSession();
  await api.partialUpdatePresence({});
  expect(asked).toEqual([
    ['show', 'token 1'],
    ['delete', 'token 1'],
    ['update', 'token 2'],
  ]);
});

test('a session that the service has forgotten is reported as lost, and a new one takes its place', async () => {
  const { api, asked, connection } = setUp();
  const onShutdown = jest.fn();
  api.presenceSessionShutdown.subscribe(onShutdown);
  await api.createPresence({});
  api.attachToPresenceSession().start();
  await settle();
  connection.error.trigger(new GrpcError('restarted', GrpcStatus.NOT_FOUND, {}));
  expect(onShutdown).toHaveBeenCalledTimes(1);
  expect(api.hasPresenceSession()).toEqual({ hasSession: false });
  await api.createPresence({});
  expect(asked.at(-1)).toEqual(['show', 'token 2']);
});

test('an attached stream connects without a presence of its own and closes its connection', async () => {
  const { api, asked, connection } = setUp();
  const received: unknown[] = [];
  const stream = api.attachToPresenceSession();
  stream.data.subscribe((item) => received.push(item));
  await settle();
  expect(asked).toEqual([]);

  stream.start();
  await settle();
  connection.data.trigger({ presenceNotification: undefined });
  stream.close();
  expect(received).toEqual([{ presenceNotification: undefined }]);
  expect(asked).toEqual([['connect', { presenceSessionToken: 'token 1' }], 'connection closed']);
});
