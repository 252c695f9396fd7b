/*
 * Checks how long the badge shows, against a fake device storage whose content lives in `stored`.
 * A second `start()` reads what the first instance wrote, which plays the part of a restart.
 */
import { StorageState } from '#/device/StorageState';
import { deviceStorage } from '#/platform/storage';
import { DEFAULT_RECO_NUDGE_STATE, FriendRecoNudgeState } from './FriendRecoNudgeState';

const DAY_MS = 24 * 60 * 60_000;
let stored: string | null;

beforeEach(() => {
  jest.useFakeTimers();
  stored = null;
  jest.spyOn(deviceStorage, 'getItem').mockImplementation(() => Promise.resolve(stored));
  jest.spyOn(deviceStorage, 'setItem').mockImplementation((_, text) => {
    stored = text;
    return Promise.resolve();
  });
});
afterEach(() => jest.useRealTimers());

async function start() {
  const nudge = new FriendRecoNudgeState(new StorageState());
  // Lets the load begun by the constructor finish; until then the setters do nothing.
  await jest.advanceTimersByTimeAsync(0);
  return nudge;
}

test('the badge shows for a day after it was first seen, also over a restart', async () => {
  const nudge = await start();
  nudge.setNewBadgeSeenOn();
  // At exactly one day the badge still shows, as the limit is inclusive; one millisecond more ends
  // it. The second call below must not restart the day.
  await jest.advanceTimersByTimeAsync(DAY_MS);
  nudge.setNewBadgeSeenOn();
  expect((await start()).showNewBadge).toBe(true);
  await jest.advanceTimersByTimeAsync(1);
  expect([nudge.showNewBadge, (await start()).showNewBadge]).toEqual([false, false]);
  await nudge.updateRecoNudgeState(DEFAULT_RECO_NUDGE_STATE);
  expect(nudge.showNewBadge).toBe(true);
});

test('a request ends it, and two changes at once are both kept', async () => {
  const nudge = await start();
  nudge.setNewBadgeSeenOn();
  // Called before the first write has settled, so the stored text shows whether either change was
  // lost.
  nudge.setSentFriendRequest();
  expect(nudge.showNewBadge).toBe(false);
  await jest.advanceTimersByTimeAsync(0);
  expect(JSON.parse(stored ?? '')).toEqual({
    newBadgeSeenOnMs: Date.now(),
    newBadgeSentFriendRequest: true,
  });
});
