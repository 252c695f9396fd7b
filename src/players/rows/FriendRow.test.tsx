/*
 * Draws one friend's row from stores filled by hand and compares its texts, in order, with what a
 * given presence should show. openRow fills the stores and returns them with a function that makes
 * the row and one that reads its texts, so that a test can still change the state before it draws.
 * The last test counts draws of the mocked avatar instead, which tells how often the content of
 * the row was drawn.
 */
import { render, screen } from '@testing-library/react-native';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { loadedProps } from '#/data/fragments/fragmentResults';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { orvelPlayerCommonInfoState, playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { productInfoFragmentStoreState } from '#/data/products/productInfo';
import english from '#/i18n/tables/en-us.json';
import { setTranslations } from '#/i18n/translate';
import { presenceFragmentStoreState } from '#/presence/PresenceFragmentStore';
import type { TovakPresence } from '#/presence/TovakPresence';
import { friendsMapState } from '#/friends/friendsMap';
import { orvelFriendsFragmentStoreState } from '#/friends/orvelFriends';
import { Tolva, TolvaRoot } from '#/state';
import { FriendRow } from './FriendRow';

/**
 * The name has to begin with "mock": Jest moves the call below above the imports and refuses other
 * outside variables in its factory. The arrow function there reads this constant only when an
 * avatar is drawn, by which time it is set.
 */
const mockAvatar = jest.fn(() => null);
jest.mock('../identity/Avatar', () => ({ Avatar: () => mockAvatar(), AvatarSize: {} }));

beforeAll(() => setTranslations(english, false));

const accountId = 'ORVEL|ada|ORVEL';
const consoleId = 'ORVEL|ada|PSN';
const HOUR_MS = 60 * 60 * 1000;

/** Ada, who came in from her console last, a friend for some hours. */
function openRow(hours = 48) {
  const tolva = new Tolva();
  const players = tolva.get(playerInfoFragmentStoreState);
  for (const [tovakPlayerId, playerNetworkId, displayName] of [
    [accountId, 'ORVEL', 'Ada'],
    [consoleId, 'PSN', 'ada_psn'],
  ] as const) {
    const info = { orvelPlayerId: 'ada', tovakPlayerId, playerNetworkId, displayName } as PlayerInfo;
    players.get(tovakPlayerId).update(loadedProps(info));
  }
  // This puts the console's name on the second line, except in a game or in the PC app.
  tolva.get(orvelPlayerCommonInfoState).set('ada', {
    mostRecentlyLoggedInPersonaDate: 1,
    mostRecentlyLoggedInTovakPlayerId: consoleId,
  });
  const friends = tolva.get(friendsMapState);
  friends.set(accountId, { tovakPlayerId: accountId, createTime: Date.now() - hours * HOUR_MS });
  tolva.get(orvelFriendsFragmentStoreState).get().update(loadedProps(friends));
  const products = tolva.get(productInfoFragmentStoreState);
  products.get('gla6').update(loadedProps({ productId: 'gla6', title: 'Glacen 26' }));

  // A loaded but empty map means that presence is known, so a friend without any counts as
  // offline.
  tolva.get(presenceFragmentStoreState).get().update(loadedProps(new OptimizedObservableMap()));

  // Each call makes a new item and a new onSelect, so the memo around FriendRow never spares a
  // draw here. Only the content inside it can.
  const draw = (presence?: Partial<TovakPresence>, isMinified = false) => (
    <TolvaRoot tolva={tolva}>
      <FriendRow
        item={{
          rowId: accountId,
          tovakPlayerId: accountId,
          presence: presence as TovakPresence,
          telemetryInfo: {},
        }}
        onSelect={jest.fn()}
        isMinified={isMinified}
      />
    </TolvaRoot>
  );
  // The pattern needs at least one character, so empty texts are left out.
  const texts = () => screen.getAllByText(/./).map(({ props }) => props.children as string);
  return { tolva, draw, texts };
}

// The lines expected below the friend's name, which the test adds itself. In a game the persona is
// the account, which adds no line of its own here. The product 'new' has nothing in the store, so
// its status falls back to 'Online'.
test.each<[string, Partial<TovakPresence> | undefined, string[]]>([
  ['offline', undefined, ['ada_psn', 'Offline']],
  ['away with a phone', { isReachable: true, isMobile: true }, ['ada_psn', 'Away']],
  ['on a phone', { isOnline: true, isMobile: true }, ['ada_psn', 'Kinnet mobile']],
  ['in a game, as the account itself', { isOnline: true, productId: 'gla6' }, ['Playing Glacen 26']],
  ['in a game without a title', { isOnline: true, productId: 'new' }, ['Online']],
  [
    'in the PC app',
    { isOnline: true, isLanthe: true, activityDescription: 'Browsing' },
    ['Lanthe', 'Browsing'],
  ],
  [
    'away in the PC app',
    { isOnline: true, isLanthe: true, isLantheAway: true, activityDescription: 'Browsing' },
    ['Lanthe', 'Away'],
  ],
])('%s', (_, presence, lines) => {
  const { draw, texts } = openRow();
  render(draw(presence));
  expect(texts()).toEqual(['Ada', ...lines]);
});

test('a friend of whom the server has not told yet is not offline', () => {
  const { tolva, draw, texts } = openRow();
  // Takes back the loaded state from openRow, so that a missing presence means unknown and gives
  // no status line.
  tolva.get(presenceFragmentStoreState).get().update({ loading: true });
  render(draw());
  expect(texts()).toEqual(['Ada', 'ada_psn']);
});

test('a minified row leaves out what the friend is doing', () => {
  const { draw, texts } = openRow();
  render(draw(undefined, true));
  expect(texts()).toEqual(['Ada', 'ada_psn']);
});

// One hour on either side of a day, where the badge goes away.
test.each([
  [23, true],
  [25, false],
])('a friend of %i hours is new: %s', (hours, isNew) => {
  const { draw, texts } = openRow(hours);
  render(draw());
  expect(texts().includes('New')).toBe(isNew);
});

test('a list made anew redraws only the friend whose presence changed', () => {
  const { draw } = openRow();
  const presence = { isOnline: true, isMobile: true };
  const view = render(draw(presence));
  // Forgets the first draw, so that the counts below are of redraws alone.
  mockAvatar.mockClear();
  view.rerender(draw(presence));
  expect(mockAvatar).not.toHaveBeenCalled();
  // A copy with equal fields is another object, and props are compared by identity, so this one
  // does redraw.
  view.rerender(draw({ ...presence }));
  expect(mockAvatar).toHaveBeenCalledTimes(1);
});
