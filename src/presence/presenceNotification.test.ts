/*
 * Sends raw stream items through the parser and the conversion, then checks the resulting
 * presence, its text and its rank among others. The cases differ from one default session, a PS5
 * game that is online, just in the fields they name. Reachability is measured against the real
 * clock, so its times are computed from the current one.
 */
import { lantheProductId } from '#/device/productIds';
import { setTranslations } from '#/i18n/translate';
import enUs from '#/i18n/tables/en-us.json';
import { presenceNotificationResponse, presenceNotificationToTovakPresence } from './presenceNotification';
import { getPresenceInformationText, sortPointsOfPresence } from './presenceText';

// The expected texts below are those of the US English table.
beforeAll(() => setTranslations(enUs, false));

interface Session {
  device?: string;
  productId?: string;
  online?: boolean;
  properties?: Record<string, { integerValue?: number; stringValue?: string }>;
  activityDetails?: string;
  activityDescription?: string;
}

/**
 * The named fields have defaults and go to their nested places; the rest is spread into the
 * session notification under the names that the stream uses.
 */
function receive({ device = 'PS5', productId = 'gla6', online = true, ...session }: Session) {
  const item = {
    presenceNotification: {
      playerId: { id: '7' },
      sessionNotification: {
        presenceSessionId: 's',
        online,
        updated: true,
        updateTimestamp: { seconds: 3, nanos: 500_000_000 },
        client: {
          playerNetworkId: { id: 'psn' },
          devicePlatformId: { id: device },
          productId: { id: productId },
          locale: 'en_US',
        },
        ...session,
      },
    },
  };
  return presenceNotificationToTovakPresence(presenceNotificationResponse.parse(item).presenceNotification);
}

/**
 * In whole seconds, as the reachable property is; `Date.now()` gives milliseconds.
 */
const now = Math.floor(Date.now() / 1000);
const DAY_S = 24 * 60 * 60;
const reachableSince = (integerValue: number) => ({ tovak_mobileLastSeenReachable: { integerValue } });
const lanthe = { device: 'PC', productId: lantheProductId };
/**
 * 3 is one of the availabilities that `isLantheAway` takes for away.
 */
const away = { 'lanthe.presenceAvailability': { integerValue: 3 } };

test.each<[string, Session, string]>([
  ['a game', {}, 'Playing Glacen 26'],
  ['a game that tells more', { activityDetails: 'In overtime' }, 'In overtime'],
  ['the app in use', { device: 'ANDROID' }, 'Kinnet mobile'],
  [
    'the app put away',
    { device: 'IOS', online: false, properties: reachableSince(now - 29 * DAY_S) },
    'Away',
  ],
  ['the PC app', { ...lanthe, activityDescription: 'Browsing' }, 'Browsing'],
  ['the PC app left alone', { ...lanthe, activityDescription: 'Browsing', properties: away }, 'Away'],
  [
    'the PC app left alone that tells more',
    { ...lanthe, activityDetails: 'In the store', properties: away },
    'In the store',
  ],
])('%s', (_name, session, text) => {
  const presence = receive(session);
  expect(getPresenceInformationText(presence, { productId: 'gla6', title: 'Glacen 26' })).toBe(text);
});

test('a phone is one of the account itself, and no longer reachable after a month', () => {
  expect(receive({ device: 'ANDROID' }).tovakSessionId).toBe('ORVEL|7|ORVEL|s');
  expect(receive({}).tovakSessionId).toBe('ORVEL|7|PSN|s');
  // One second beyond the 30 days of the window. The case with 29 days above lies within it and
  // reads as away.
  const longAgo = reachableSince(now - 30 * DAY_S - 1);
  expect(receive({ device: 'IOS', online: false, properties: longAgo }).isReachable).toBe(false);
  // 3 s and 500,000,000 ns make 3500 ms, and `en_US` becomes `en-us`.
  expect(receive({})).toMatchObject({ locale: 'en-us', updateTimestamp: 3500 });
});

test('a game comes before the PC app, that before a phone, and then who is away', () => {
  const ranked = [
    receive({}),
    receive(lanthe),
    receive({ device: 'ANDROID' }),
    receive({ ...lanthe, properties: away }),
    receive({ device: 'ANDROID', online: false, properties: reachableSince(now) }),
  ];
  // Starts from the reverse order, so that a comparator that finds everything equal would fail.
  // `reverse` works in place, hence the copy.
  expect([...ranked].reverse().sort(sortPointsOfPresence)).toEqual(ranked);
});

test('settings that a game doesn’t know properly fall back to its older ones', () => {
  jest.spyOn(console, 'info').mockImplementation();
  // 7 is no crossplay setting, so the older party flag counts: 1 becomes Enabled, which is 0. The
  // lobby has just the older flag, whose 0 becomes Disabled, which is 2. `crossplayEnabled` is
  // true because nothing turned it off, and a wrapped network other than Steam or Epic is dropped.
  const properties = {
    tovak_partyCrossplaySetting: { integerValue: 7 },
    tovak_partyCrossplayEnabled: { integerValue: 1 },
    tovak_lobbyCrossplayEnabled: { integerValue: 0 },
    tovak_wrappedNetworkId: { stringValue: 'XBOX' },
    tovak_status: { stringValue: 'IDLE' },
  };
  expect(receive({ properties }).properties).toMatchObject({
    partyCrossplaySetting: 0,
    lobbyCrossplaySetting: 2,
    crossplayEnabled: true,
    wrappedNetworkId: undefined,
    status: 'IDLE',
  });
});
