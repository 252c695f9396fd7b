/*
 * Tests the list at two levels: getNextSpan alone, with plain numbers, and the whole
 * FriendsSectionList, drawn with up to 2000 friends. The drawn tests report scrolls by hand, let
 * fake time pass so that held-back data shows, and then look at which rows exist and how scrollTo
 * was called.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';
import type { TovakPlayer } from '#/social/friendsList/sections';
import { Tolva, TolvaRoot } from '#/state';
import { getFriendRowPitch } from '../rows/FriendRow';
import { FriendsSectionList } from './FriendsSectionList';
import { getNextSpan } from './useDrawnSpan';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const SCREEN = 1000;

// Each case gives the drawn span, the scroll position and the span expected next. With a screen of
// 1000, a moving list adds at most 500 at one end: [4000, 7000] seen from 5500 becomes [4500,
// 7500]. At rest 250 stay on either side of the screen, so 5000 to 6000 gives [4750, 6250].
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

const friend = (rowId: string) => ({ rowId }) as TovakPlayer;
const friends = Array.from({ length: 2000 }, (_, index) => friend(`Fan ${index}`));
const renderItem = ({ item }: { item: TovakPlayer }) => <Text>{item.rowId}</Text>;

const drawList = (data: readonly TovakPlayer[], offline: readonly TovakPlayer[] = []) => (
  <TolvaRoot tolva={new Tolva()}>
    <NavigationContainer>
      <FriendsSectionList
        sectionListData={[
          { title: 'Online', emptyTitle: 'Nobody', data },
          { title: 'Offline', emptyTitle: '', data: offline },
        ]}
        renderItem={renderItem}
      />
    </NavigationContainer>
  </TolvaRoot>
);

/**
 * Only reports a position to the list's handler; nothing really moves, so the tests judge by the
 * rows drawn.
 */
const scroll = (y: number) =>
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {
    nativeEvent: { contentOffset: { y }, layoutMeasurement: { height: 700 } },
  });

test('only friends near the screen are drawn, wherever it is scrolled to', () => {
  render(drawList(friends));
  expect(screen.getByText('Fan 0')).toBeOnTheScreen();
  scroll(1000 * getFriendRowPitch());
  expect(screen.queryByText('Fan 0')).toBeNull();
  // This matcher asks whether the row is in the rendered tree, not whether it is within the
  // visible 700 points.
  expect(screen.getByText('Fan 1001')).toBeOnTheScreen();
  expect(screen.getAllByText(/Fan/).length).toBeLessThan(100);
});

test('friends on the screen stay in place while others come and go above them, but not at the top', () => {
  const { rerender } = render(drawList(friends));
  const scrollTo = jest.spyOn(screen.UNSAFE_getByType(ScrollView).instance as ScrollView, 'scrollTo');
  const pitch = getFriendRowPitch();
  const newcomers = ['Ada', 'Bo', 'Cy'].map(friend);

  rerender(drawList([...newcomers, ...friends]));
  expect(screen.getByText('Ada')).toBeOnTheScreen();
  expect(scrollTo).not.toHaveBeenCalled();

  scroll(1000 * pitch);
  // Lets the pause after the scroll run out; until then the list would hold back the new order.
  act(() => jest.advanceTimersByTime(1000));
  const [first, ...others] = friends;
  rerender(drawList([...others, ...newcomers, first!]));
  // Fan 1000 stood at row 1003, after three newcomers, and now stands at 999 because Fan 0 has
  // left the front as well. That is four rows up, hence 1000 - 4 = 996.
  expect(scrollTo).toHaveBeenCalledWith({ y: 996 * pitch, animated: false });

  scroll(995 * pitch);
  expect(scrollTo).toHaveBeenCalledTimes(1);
});

test('at the end of the list, friends who go online leave no empty space', () => {
  const pitch = getFriendRowPitch();
  const { rerender } = render(drawList([friend('Ada')], friends));
  scroll(2001 * pitch - 700);
  act(() => jest.advanceTimersByTime(1000));
  // Five friends join the first section and five leave the second, so the list stays 2001 rows
  // long while Fan 1989 moves from row 1990 to 1995. The list is already at its end and can't
  // follow by five rows, yet the last rows must be drawn.
  rerender(drawList(['Ada', 'Bo', 'Cy', 'Di', 'Ed', 'Flo'].map(friend), friends.slice(0, -5)));
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.getByText('Fan 1989')).toBeOnTheScreen();
});
