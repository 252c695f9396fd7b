/*
 * Mounts the hook in an otherwise empty observer component, under fake timers, and checks when the
 * waiting flag in the state falls. One case leaves presence unloaded, the other loads it before
 * the mount.
 */
import { act, render } from '@testing-library/react-native';
import { observer } from 'mobx-react-lite';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { presenceFragmentStoreState } from '#/presence/PresenceFragmentStore';
import { waitingForInitialPresence } from '#/social/friendsList/friendsListState';
import { Tolva, TolvaRoot } from '#/state';
import { useFriendsList } from './useFriendsList';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const List = observer(function List() {
  useFriendsList();
  return null;
});

test.each([
  ['presence that never comes', false, 7999, 8000],
  ['presence that has loaded', true, undefined, 0],
])('friends do not wait for %s', (_, isLoaded, stillWaiting, over) => {
  const tolva = new Tolva();
  const presence = tolva.get(presenceFragmentStoreState).get();
  if (isLoaded) presence.update(loadedProps(new OptimizedObservableMap()));
  render(
    <TolvaRoot tolva={tolva}>
      <List />
    </TolvaRoot>,
  );
  // With nothing to wait through, the next check comes right after the mount, before even a timer
  // of 0 ms has fired.
  if (stillWaiting) act(() => jest.advanceTimersByTime(stillWaiting));
  expect(tolva.get(waitingForInitialPresence)).toBe(true);
  // Only the remainder: 8000 - 7999 = 1 ms in the first case, and 0 - 0 = 0 ms in the second,
  // which still runs a timer that is due.
  act(() => jest.advanceTimersByTime(over - (stillWaiting ?? 0)));
  expect(tolva.get(waitingForInitialPresence)).toBe(false);
});
