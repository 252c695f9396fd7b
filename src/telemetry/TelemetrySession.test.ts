import { ScreenName, TabName } from '#/base/routeNames';
import type * as State from '#/state';
import { Tolva, tolvaState } from '#/state';
import { getMessageContext, triggerTelemetryMessageWithContext } from './messages';
import { pageViewState } from './pageViews';
import { provideTelemetrySources } from './sources';
import { TelemetrySession } from './TelemetrySession';
import { VeskClient, type ExperimentTelemetryInfo, type VeskFields } from './VeskClient';
import { veskClientState } from './veskClientState';

let mockChangeAppState: (state: string) => void = () => undefined;
const mockFlushMetrics = jest.fn(() => Promise.resolve());

jest.mock('#/platform/appLifecycle', () => ({
  onAppStateChange: (listener: (state: string) => void) => {
    mockChangeAppState = listener;
    return () => undefined;
  },
}));
jest.mock('#/platform/appVersion', () => ({ appVersion: '1.0.0' }));
jest.mock('#/platform/operatingSystem', () => ({ operatingSystem: 'android' }));
jest.mock('#/i18n/locale', () => ({ getCurrentLocale: () => 'en-us' }));
jest.mock('#/base/crashReports');
jest.mock('./postReport');
jest.mock('./metricClientState', () => {
  const { tolvaSingleton } = jest.requireActual<typeof State>('#/state');
  const [metricClientState] = tolvaSingleton({
    debugName: 'metrics',
    create: () => ({ flushQueue: mockFlushMetrics }),
  });
  return { metricClientState };
});

const MINUTE_MS = 60_000;
const user = { accountId: 'juno', playerNetworkId: 'PSN', personaId: 'p1' };
let tolva: Tolva;
let client: VeskClient;
let send: jest.SpyInstance<void, [string]>;
const sent = () =>
  send.mock.calls.map(([text]) => JSON.parse(text) as VeskFields & { core: { en: string; custom: object } });

beforeEach(() => {
  jest.useFakeTimers({ now: 1000 });
  tolva = new Tolva();
  client = new VeskClient(() => Promise.resolve(200));
  send = jest.spyOn(client, 'addEventToQueue');
  tolva.addExternalSingletonState(veskClientState, client);
});
afterEach(() => jest.useRealTimers());

test.each([
  ['exactly 30 minutes', 30 * MINUTE_MS, 'p1_1000'],
  ['longer', 30 * MINUTE_MS + 1, `p1_${1001 + 30 * MINUTE_MS}`],
])(
  'who comes back after %s continues accordingly, and the page counts no time away',
  (_pause, awayMs, sid) => {
    new TelemetrySession(tolva).start(user);
    const pageViews = tolva.get(pageViewState);
    mockChangeAppState('inactive');
    mockChangeAppState('background');
    expect(mockFlushMetrics).toHaveBeenCalled();
    expect(sent().map(({ core }) => core.en)).toEqual(['ui_focus_start', 'ui_focus_end']);

    jest.setSystemTime(1000 + awayMs);
    mockChangeAppState('active');
    expect(client.sid).toBe(sid);
    expect(client.uiFocusSession?.source).toBe('app_in_background');
    pageViews.handlePageView(ScreenName.Chat);
    expect(sent().at(-1)).toMatchObject({ pgid: 'tab_conversation', pgdur: 0 });
  },
);

test('new experiments and counts reach later events without a new session', () => {
  const experiments = tolvaState<readonly ExperimentTelemetryInfo[]>({
    debugName: 'experiments',
    default: [],
  });
  provideTelemetrySources(tolva, {
    experiments: (store) => store.get(experiments),
    friendCounts: () => ({ frnds_on: 3, frnds_orvel: undefined }),
  });
  new TelemetrySession(tolva).start(user);
  jest.setSystemTime(5000);
  const taken = { exp_id: '12', variant_id: '3', variant_name: 'control', source: 'pelk_exp_plat' };
  tolva.set(experiments, [taken]);
  client.triggerLogin({});
  expect(sent().at(-1)?.core).toMatchObject({ exp_info: [taken], custom: { frnds_on: 3 } });
  expect(client.sid).toBe('p1_1000');

  client.forgetUser();
  tolva.set(experiments, []);
  expect(client.info).toBeUndefined();
});

test.each([
  [[ScreenName.InboxTabMessages], 'tab_friends', 'tab_inbox', { sub_pg_id: 'orvel_friends' }, 'page'],
  [[ScreenName.OnboardingWelcome], 'account_sign_in', 'ftue_get_started', undefined, 'overlay'],
  [
    [ScreenName.NotificationTabFriendRequests, ScreenName.Chat],
    'tab_notifications',
    'tab_conversation',
    { from_sub_pg_id: 'friend_requests' },
    'page',
  ],
  [
    [ScreenName.Chat, ScreenName.Unknown, TabName.Friends],
    'tab_conversation',
    'tab_friends',
    undefined,
    'page',
  ],
])('the page view after %j', (screens, fromid, pgid, context, type) => {
  client.updateSessionInfo({ ...user, brannicId: 'juno' } as never);
  screens.forEach((screen) => tolva.get(pageViewState).handlePageView(screen));
  const { core, ...fields } = sent().at(-1)!;
  expect([core.en, fields]).toEqual([
    'page_view',
    { fromid, pgdur: 0, pgid, ...(context && { context }), type },
  ]);
});

test('a message about a player tells what is known of them; its own context wins', () => {
  provideTelemetrySources(tolva, {
    player: () => ({
      accountId: 'marlow',
      relation: 'favorite',
      mutualFriends: 2,
      presence: { isOnline: true, devicePlatformId: 'XBSX' },
    }),
  });
  const known = { brannic: 'marlow', plat: 'xbsx', rel: 'favorite', presence: 'online', mutual_friends: 2 };
  expect(getMessageContext(tolva, 'ORVEL|marlow|PSN')).toEqual(known);

  client.updateSessionInfo({ ...user, brannicId: 'juno' } as never);
  triggerTelemetryMessageWithContext(tolva, 'ORVEL|marlow|PSN', undefined, { context: { presence: 'mine' } });
  expect(sent()[0]).toMatchObject({
    type: 'in_game',
    status: 'click',
    context: { ...known, presence: 'mine' },
  });
});
