/*
 * Checks how the two config records are loaded and saved, with the device storage mocked. The
 * table feeds raw texts to getData and names only the fields that should differ from the defaults.
 * The later tests cover a failing read and two changes made in quick succession.
 */
import { deviceStorage } from '#/platform/storage';
import {
  AppConfigState,
  DEFAULT_CONFIG_JS,
  DEFAULT_CONFIG_NATIVE,
  FriendsSortOrder,
  ToolTipType,
} from './AppConfigState';
import { FeatureId } from './featureToggles';

jest.mock('#/platform/storage');

/**
 * The mocked pair must keep the order in which getData asks for its keys: native first, then js.
 */
const load = async (native: string | null, js: string | null) => {
  jest.mocked(deviceStorage.getMany).mockResolvedValue([native, js]);
  const config = new AppConfigState();
  await config.getData();
  return config;
};

// Several cases make the code log an error on purpose; this keeps them out of the test output.
beforeEach(() => jest.spyOn(console, 'error').mockImplementation(() => {}));

// A record is taken whole or not at all: the unknown tooltip "Nobody" also costs the valid
// sortFriendsOrder of 2 beside it. The two records are judged apart, so a broken native text
// leaves the js one in use.
test.each([
  ['nothing stored', null, null, {}, {}],
  ['a record without its required field', '{"useDevService":true}', null, {}, {}],
  ['an unknown tooltip', null, '{"tooltipsSeen":["Nobody"],"sortFriendsOrder":2}', {}, {}],
  [
    'a corrupt record beside a sound one',
    '{"loggedOn',
    '{"sortFriendsOrder":2,"tooltipsSeen":["ChatNonFriends"]}',
    {},
    { sortFriendsOrder: FriendsSortOrder.RECENCY, tooltipsSeen: [ToolTipType.ChatNonFriends] },
  ],
  [
    'features, which are taken as they are',
    '{"loggedOnLastSession":true}',
    '{"enabledFeatures":["gif"]}',
    { loggedOnLastSession: true },
    { enabledFeatures: [FeatureId.Gif] },
  ],
  ['features that are no list', null, '{"enabledFeatures":"gif"}', {}, {}],
])('%s', async (_, native, js, expectedNative, expectedJs) => {
  const config = await load(native, js);
  expect(config.nativeConfig).toEqual({ ...DEFAULT_CONFIG_NATIVE, ...expectedNative });
  expect(config.jsConfig).toEqual({ ...DEFAULT_CONFIG_JS, ...expectedJs });
});

// getData must resolve although the storage rejects; otherwise the await itself would fail the
// test.
test('a failing read leaves the defaults', async () => {
  jest.mocked(deviceStorage.getMany).mockRejectedValue(new Error('locked'));
  const config = new AppConfigState();
  await config.getData();
  expect(config.nativeConfig).toEqual(DEFAULT_CONFIG_NATIVE);
});

// The second change is made before the first is stored. The memory check comes before any await,
// and the last text written must hold both changes.
test('quick changes are all kept, at once in memory and whole in storage', async () => {
  const config = await load(null, null);
  const first = config.persistJsConfig({ useDeveloperMode: true });
  const second = config.persistJsConfig({ sortFriendsOrder: FriendsSortOrder.FAVORITES });
  expect(config.jsConfig).toMatchObject({ useDeveloperMode: true, sortFriendsOrder: 1 });
  await Promise.all([first, second]);
  const stored = jest.mocked(deviceStorage.setItem).mock.calls.at(-1)?.[1];
  expect(JSON.parse(stored!)).toMatchObject({ useDeveloperMode: true, sortFriendsOrder: 1 });
});
