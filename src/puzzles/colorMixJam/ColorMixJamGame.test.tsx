/*
 * Plays the rendered puzzle from outside: fake timers drive the clock, simulated pans make the
 * moves, and mocked callbacks stand for the host. The swipes are fitted to the level that the
 * component loads by itself, so a change to that level can call for other swipes here.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StrictMode } from 'react';
import { State } from 'react-native-gesture-handler';
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils';
import { ColorMixJamGame, SWIPE_TEST_ID } from './ColorMixJamGame';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The component measures from where the touch began to where it ended, so both ends are given as
 * screen positions: `swipe(25, -10)` goes from (200, 450) to (225, 440).
 */
const swipe = (dx: number, dy: number, end: State = State.END) =>
  act(() =>
    fireGestureHandler(getByGestureTestId(SWIPE_TEST_ID), [
      { state: State.BEGAN, absoluteX: 200, absoluteY: 450 },
      { state: State.ACTIVE },
      { state: end, absoluteX: 200 + dx, absoluteY: 450 + dy },
    ]),
  );
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

test('starts once, counts whole seconds at play, and hands in the solution when won', () => {
  const host = {
    onStartOrResumeTimer: jest.fn(),
    onPause: jest.fn(),
    onGameCompleted: jest.fn(),
    onShowResults: jest.fn(),
  };
  // StrictMode runs mount effects twice, which puts the single call expected below to the test.
  const game = (isPaused: boolean) => (
    <StrictMode>
      <ColorMixJamGame {...host} isPaused={isPaused} />
    </StrictMode>
  );
  const { rerender } = render(game(false));
  expect(host.onStartOrResumeTimer).toHaveBeenCalledTimes(1);
  // Two ticks fit into 2900 ms, and pausing drops the other 900. The 5000 ms at rest add none, and
  // the last 1000 bring the third second.
  pass(2900);
  fireEvent.press(screen.getByLabelText('Pause'));
  expect(host.onPause).toHaveBeenCalledTimes(1);
  // The button only asks; the clock stops once the host passes `isPaused`.
  rerender(game(true));
  pass(5000);
  fireEvent.press(screen.getByLabelText('Resume'));
  expect(host.onStartOrResumeTimer).toHaveBeenCalledTimes(2);
  rerender(game(false));
  pass(1000);
  screen.getByText('00:03');

  // Neither this swipe nor the cancelled one may add a move.
  swipe(19, -19);
  // As when a second finger comes down.
  swipe(60, 0, State.CANCELLED);
  screen.getByText('0');
  swipe(25, -10);
  swipe(30, -30);
  expect(host.onGameCompleted).not.toHaveBeenCalled();
  swipe(25, 10);
  expect(host.onGameCompleted.mock.calls).toEqual([['3']]);
  // Long enough for the results to be called for, while the clock has to stay where the win
  // stopped it.
  pass(5000);
  expect(host.onShowResults).toHaveBeenCalledTimes(1);
  screen.getByText('00:03');
});

test('a move in a paused game lets the clock run on', () => {
  const resume = jest.fn();
  const nothing = () => {};
  render(
    <ColorMixJamGame
      isPaused
      onStartOrResumeTimer={resume}
      onPause={nothing}
      onGameCompleted={nothing}
      onShowResults={nothing}
    />,
  );
  // Mounting has already called it once, paused or not; from here on only swipes count.
  resume.mockClear();
  swipe(5, -5);
  expect(resume).not.toHaveBeenCalled();
  swipe(0, -30);
  expect(resume).toHaveBeenCalledTimes(1);
  screen.getByText('1');
});
