/*
 * Follows seen marks between a section's state and device storage across loading, list changes and
 * sign-out. A map takes the place of storage, and fake timers decide when a throttled save is due,
 * so the stored text can be compared at exact moments.
 */
import { deviceStorage } from '#/platform/storage';
import { signInState, Tolva } from '#/state';
import { SeenStateSection, seenStateMapState } from './seenStates';

jest.mock('#/base/logging');

const stored = new Map<string, string>();
const key = (userId: string) => `SeenItems-FriendRequests-${userId}`;

beforeEach(() => {
  jest.useFakeTimers();
  stored.clear();
  jest
    .spyOn(deviceStorage, 'getItem')
    .mockImplementation((name) => Promise.resolve(stored.get(name) ?? null));
  jest.spyOn(deviceStorage, 'setItem').mockImplementation((name, text) => {
    stored.set(name, text);
    return Promise.resolve();
  });
});
afterEach(() => jest.useRealTimers());

/**
 * The section is asked for before init, so that init finds it to load and awaiting init means its
 * stored text was read.
 */
function setUp() {
  const tolva = new Tolva();
  const map = tolva.get(seenStateMapState);
  return {
    map,
    requests: map.get(SeenStateSection.FriendRequests),
    signOut: () => tolva.get(signInState).end(),
  };
}

// With a and b listed, a usable text leaves only b unseen, so 1. The last three texts are refused,
// for not being an array, not parsing, or holding something other than strings and numbers, and
// both items stay unseen.
test.each([
  ['before the list', '["a"]', true, 1],
  ['after the list', '["a"]', false, 1],
  ['as something else', '{}', false, 2],
  ['as no JSON', '[', false, 2],
  ['as a list of records', '[{}]', false, 2],
])('what was seen arrives %s', async (_when, text, isFirst, unseen) => {
  stored.set(key('juno'), text);
  const { map, requests } = setUp();
  if (isFirst) await map.init('juno');
  requests.setItems(['a', 'b']);
  if (!isFirst) await map.init('juno');
  expect(requests.getUnseenCount()).toBe(unseen);
  expect(requests.isItemSeen('a')).toBe(unseen === 1);
});

test('who leaves the list before it has loaded keeps what they had seen of it', async () => {
  stored.set(key('juno'), '["a"]');
  const { map, requests } = setUp();
  await map.init('juno');
  requests.setAllItemsAsSeen();
  expect(stored.get(key('juno'))).toBe('["a"]');
});

// The first mark is saved at once, as a alone. The marks of b and c and the removal of b fall
// within the 2000 ms wait, and the later write has a and c.
test('many changes are stored at once and then together', async () => {
  const { map, requests } = setUp();
  await map.init('juno');
  requests.setItems(['a', 'b', 'c']);
  requests.setItemSeen('a');
  requests.setItemSeen('b');
  requests.setItemSeen('c');
  requests.setItems(['a', 'c']);
  expect(stored.get(key('juno'))).toBe('["a"]');
  jest.advanceTimersByTime(2000);
  expect(stored.get(key('juno'))).toBe('["a","c"]');
});

test('a sign-out stores what its user saw, and leaves nothing to the next one', async () => {
  const { map, requests, signOut } = setUp();
  await map.init('juno');
  requests.setItems(['a', 'b']);
  requests.setItemSeen('a');
  requests.setItemSeen('b');
  signOut();
  expect(stored.get(key('juno'))).toBe('["a","b"]');
  await map.init('marlow');
  requests.setItems(['a']);
  expect(requests.isItemSeen('a')).toBe(false);
  jest.advanceTimersByTime(5000);
  expect(stored.has(key('marlow'))).toBe(false);
});

// The sign-out comes while the read is pending, so the hold taken by load is over and the text is
// dropped.
test('what one user saw, read too late, is not taken for the next', async () => {
  stored.set(key('juno'), '["a"]');
  const { map, requests, signOut } = setUp();
  const reading = map.init('juno');
  signOut();
  await reading;
  requests.setItems(['a']);
  expect(requests.isItemSeen('a')).toBe(false);
});
