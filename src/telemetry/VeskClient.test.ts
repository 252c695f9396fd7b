import { Environment, appNativeConfigState } from '#/device/environment';
import { signInState, Tolva } from '#/state';
import { postReport } from './postReport';
import { triggerTelemetrySessionEnd, triggerTelemetrySessionStart } from './uiSession';
import { VeskClient, type VeskSessionInfo } from './VeskClient';
import { createVeskClient } from './veskClientState';

jest.mock('./postReport');

const juno: VeskSessionInfo = {
  platform: 'android',
  playerNetworkId: 'PSN',
  personaId: 'p1',
  brannicId: 'juno',
  versionNumber: '1.0.0',
  locale: 'en-us',
  expInfo: [],
};
const marlow: VeskSessionInfo = { ...juno, personaId: '', brannicId: 'marlow' };

interface SentEvent {
  core: { en: string; s: number; pid: string; ts_event: string; exp_info: unknown; custom: unknown };
  [field: string]: unknown;
}
interface Payload {
  sid: string;
  events: SentEvent[];
}

const post = jest.fn<Promise<number | undefined>, [string]>();
const payloads = () => post.mock.calls.map(([body]) => JSON.parse(body) as Payload);
let client: VeskClient;

beforeEach(() => {
  jest.useFakeTimers({ now: 1000 });
  post.mockReset().mockResolvedValue(200);
  client = new VeskClient(post);
});
afterEach(() => jest.useRealTimers());

test('a payload is the header of the session with its events, in the order of the format', async () => {
  client.updateSessionInfo(juno);
  client.triggerSearch({ term: '$& "QUEUED"', none: undefined });
  await client.flushQueue();
  expect(post.mock.lastCall).toEqual([
    '{"sid":"p1_1000","taxv":"2.0","tidt":"service","tid":"tovak","rel":"prod","v":"1.0.0","plat":"android",' +
      '"et":"client_tovak","ts_post":"1970-01-01T00:00:01.000Z","loc":"en-us","custom":{},"events":[' +
      '{"term":"$& \\"QUEUED\\"","core":{"pidt":"persona","pid":"p1","pidm":{"brannic":"juno"},"s":1,"en":"search",' +
      '"ts_event":"1970-01-01T00:00:01.000Z","custom":{},"exp_info":[]}}]}',
  ]);
});

test('events from before the sign-in wait for it and keep their time', async () => {
  client.triggerPageView({ pgid: 'a' });
  client.triggerPageView({ pgid: 'b' });
  jest.setSystemTime(9000);
  client.updateSessionInfo(juno);
  await client.flushQueue();
  expect(payloads()[0]?.events).toMatchObject([
    { pgid: 'a', core: { s: 1, ts_event: '1970-01-01T00:00:01.000Z' } },
    { pgid: 'b', core: { s: 2 } },
  ]);
});

test('batches end with the event that passes 20,000 characters, and leave together', async () => {
  client.updateSessionInfo(juno);
  // Two of these stay below the limit, the third passes it and takes all along.
  for (const term of ['a', 'b', 'c']) client.triggerSearch({ term: term.repeat(8000) });
  expect(payloads().map(({ events }) => events.length)).toEqual([3]);

  post.mockClear();
  client.addEventToQueue(JSON.stringify('x'.repeat(14_000)));
  client.addEventToQueue(JSON.stringify('x'.repeat(30_000)));
  client.addEventToQueue('1');
  await client.flushQueue();
  expect(payloads().map(({ events }) => events.length)).toEqual([2, 1]);
});

test('a session id stays until a new session is asked for', () => {
  client.updateSessionInfo(juno);
  jest.setSystemTime(2000);
  client.updateSessionInfo(juno);
  expect(client.sid).toBe('p1_1000');
  client.updateSessionInfo(juno, true);
  expect(client.sid).toBe('p1_2000');
});

test("a sign-out ends the session, and what follows never counts as the last user's", async () => {
  jest.mocked(postReport).mockImplementation((_url, body) => post(body) as Promise<number>);
  const tolva = new Tolva();
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Test });
  client = createVeskClient(tolva);
  client.updateSessionInfo(juno);
  triggerTelemetrySessionStart('app_fully_closed', client);
  tolva.get(signInState).end();
  client.triggerPageView({});
  triggerTelemetrySessionStart('push_notification', client);
  client.updateSessionInfo(marlow);
  await client.flushQueue();
  expect(payloads().map(({ sid, events }) => [sid, events.map(({ core }) => [core.en, core.pid])])).toEqual([
    [
      'p1_1000',
      [
        ['ui_focus_start', 'p1'],
        ['ui_focus_end', 'p1'],
      ],
    ],
    ['marlow_1000', [['page_view', 'marlow']]],
  ]);
});

test('a stretch in the foreground starts before the events in it, though both ends are queued at its end', async () => {
  client.updateSessionInfo(juno);
  triggerTelemetrySessionStart('app_fully_closed', client);
  client.triggerSearch({});
  jest.setSystemTime(3999);
  triggerTelemetrySessionEnd(client);
  triggerTelemetrySessionEnd(client);
  await client.flushQueue();
  expect(payloads()[0]?.events).toMatchObject([
    { core: { en: 'search', s: 2 } },
    { ui_source: 'app_fully_closed', core: { en: 'ui_focus_start', s: 1 } },
    { sdur: 2, core: { en: 'ui_focus_end', s: 3 } },
  ]);
});

test.each([
  [2999, 'push_notification'],
  [3000, 'app_in_background'],
])('%i ms after a push opened the app a start gives a session of %s', (afterMs, source) => {
  client.updateSessionInfo(juno);
  triggerTelemetrySessionStart('push_notification', client);
  jest.setSystemTime(1000 + afterMs);
  triggerTelemetrySessionStart('app_in_background', client);
  expect(client.uiFocusSession?.source).toBe(source);
});
