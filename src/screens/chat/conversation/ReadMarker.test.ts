/*
 * Checks when read marks are sent and which time they carry, with a fake clock and a store that
 * records the calls. The cases are a wait that runs out, a mark sent at once, an app that goes to
 * the background and the end of a sign-in.
 */
import { appStateObserverState } from '#/device/AppStateObserver';
import { signInState, Tolva } from '#/state';
import { ReadMarker, SET_READ_DEBOUNCE_MS } from './ReadMarker';

const NOW = Date.UTC(2026, 0, 1);
beforeEach(() => jest.useFakeTimers({ now: NOW }));
afterEach(() => jest.useRealTimers());

function setUp() {
  const tolva = new Tolva();
  const send = jest.fn(() => Promise.resolve(undefined));
  const marker = new ReadMarker(tolva, {
    setReadTimestamp: send,
    clearUnreadMessages: () => {},
    // Reads the faked clock at the time of the call. A mark taken only when the timer fires would
    // be 3000 ms later than NOW and fail the comparisons.
    getReadMark: () => new Date(),
  });
  return { tolva, send, marker };
}

test('who left a chat has read until then, told once they have been away for a moment', () => {
  const { send, marker } = setUp();
  marker.setReadTimestampDebounced('ann');
  jest.advanceTimersByTime(SET_READ_DEBOUNCE_MS - 1);
  expect(send).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(send.mock.calls).toEqual([['ann', true, new Date(NOW)]]);
});

test('a mark that is sent at once takes the place of the waiting one', () => {
  const { send, marker } = setUp();
  marker.setReadTimestampDebounced('ann');
  marker.setReadTimestampImmediately('ann');
  // Had the waiting timer survived, it would fire here and make a second call.
  jest.runAllTimers();
  expect(send).toHaveBeenCalledTimes(1);
});

test('who leaves the app right after a chat has read until they left the chat', () => {
  const { tolva, send, marker } = setUp();
  marker.setReadTimestampDebounced('ann');
  jest.advanceTimersByTime(1000);
  // One second has passed, yet the mark sent is still the one from NOW.
  tolva.get(appStateObserverState).onBackground.trigger();
  expect(send.mock.calls).toEqual([['ann', true, new Date(NOW)]]);
  jest.runAllTimers();
  expect(send).toHaveBeenCalledTimes(1);
});

test('no mark is sent for the next user', () => {
  const { tolva, send, marker } = setUp();
  marker.setReadTimestampDebounced('ann');
  // Ending the sign-in drops the waiting mark, so running the timers afterwards sends nothing.
  tolva.get(signInState).end();
  jest.runAllTimers();
  expect(send).not.toHaveBeenCalled();
});
