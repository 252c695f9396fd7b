/*
 * Checks that a feed with nothing but failures behind it doesn't claim that there was no activity.
 */
import { render, screen } from '@testing-library/react-native';
import { Tolva, TolvaRoot } from '#/state';
import { BiteFeed } from './BiteFeed';
import { feedsFragmentStoreState } from './FeedsFragmentStore';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a feed that could not be had yet is not told to be empty', () => {
  const tolva = new Tolva();
  const feed = tolva.get(feedsFragmentStoreState).get();
  // After which other screens show an error.
  for (let failures = 0; failures < 3; failures += 1) feed.update({ error: new Error('down') });
  render(
    <TolvaRoot tolva={tolva}>
      <BiteFeed />
    </TolvaRoot>,
  );
  // queryByText gives null for a text that isn't there, where getByText would throw.
  expect(screen.queryByText('No recent activity')).toBeNull();
});
