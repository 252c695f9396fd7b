import { NavigationContainer } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { Tolva, TolvaRoot } from '#/state';
import { getFriendRowPitch } from '../rows/FriendRow';
import { FriendsSectionList } from './FriendsSectionList';
import { getNextSpan } from './useDrawnSpan';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const SCREEN = 1000;

test.each([
  ['grows by some rows at a time, first downwards', true, [0, 600], 0, [0, 1100]],
  ['grows upwards once it reaches down far enough', true, [5000, 7000], 5000, [4500, 7000]],
  ['follows a scroll and lets go what is left behind', true, [4000, 7000], 5500, [4500, 7500]],
  ['begins with what is on the screen after a jump', true, [0, 2000], 50_000, [50_000, 51_000]],
  ['stays while it reaches far enough', true, [4100, 6900], 5000, [4100, 6900]],
  ['is small at rest', false, [4100, 6900], 5000, [4750, 6250]],
])('the drawn part %s', (_, isMoving, [from = 0, to = 0], scrolled, [nextFrom, nextTo]) => {
  const next = getNextSpan({ from, to }, { from: scrolled, to: scrolled + SCREEN }, isMoving);
  expect(next).toEqual({ from: nextFrom, to: nextTo });
});

const friends = Array.from({ length: 2000 }, (_, index) => ({ rowId: `Fan ${index}` }) as TovakPlayer);
const renderItem = ({ item }: { item: TovakPlayer }) => <Text>{item.rowId}</Text>;

test('only friends near the screen are drawn, wherever it is scrolled to', () => {
  render(
    <TolvaRoot tolva={new Tolva()}>
      <NavigationContainer>
        <FriendsSectionList
          sectionListData={[{ title: 'Online', emptyTitle: '', data: friends }]}
          renderItem={renderItem}
        />
      </NavigationContainer>
    </TolvaRoot>,
  );
  expect(screen.getByText('Fan 0')).toBeOnTheScreen();
  const y = 1000 * getFriendRowPitch();
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { y } } });
  expect(screen.queryByText('Fan 0')).toBeNull();
  expect(screen.getByText('Fan 1001')).toBeOnTheScreen();
  expect(screen.getAllByText(/Fan/).length).toBeLessThan(100);
});
