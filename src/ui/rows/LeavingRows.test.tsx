/*
 * Checks which rows are drawn as the items change and time passes. Both the removal of faded rows
 * and the look at the list's end run on timers, so the tests move a fake clock themselves.
 */
import { act, render, screen } from '@testing-library/react-native';
import { type MeasureInWindowOnSuccessCallback, Text } from 'react-native';
import { LeavingRows } from './LeavingRows';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const list = (...names: string[]) => (
  <LeavingRows items={names} keyOf={(name) => name} renderItem={(name) => <Text testID="row">{name}</Text>} />
);
const shown = () => screen.getAllByTestId('row').map(({ props }) => (props as { children: string }).children);

test('rows that are done stay in their places until they have faded; others come and move at once', () => {
  render(list('Ada', 'Bo', 'Cy', 'Di'));
  screen.rerender(list('Ev', 'Ada', 'Di'));
  expect(shown()).toEqual(['Ev', 'Ada', 'Bo', 'Cy', 'Di']);
  // Cy returns before its time is up, which cancels its removal; Bo is still leaving and is gone
  // after the wait.
  screen.rerender(list('Ev', 'Ada', 'Cy', 'Di'));
  act(() => jest.advanceTimersByTime(700));
  expect(shown()).toEqual(['Ev', 'Ada', 'Cy', 'Di']);
});

test('a long list begins with what the screen shows, and grows while its end is near', () => {
  // Where the end marker is measured: 0 counts as near the screen, 5000 as too far below it.
  let endY = 0;
  const { default: native }: { default: { measureInWindow: jest.Mock } } = jest.requireActual(
    '@react-native/jest-preset/jest/MockNativeMethods',
  );
  native.measureInWindow.mockImplementation((onMeasured: MeasureInWindowOnSuccessCallback) =>
    onMeasured(0, endY, 400, 1),
  );
  render(list(...Array.from({ length: 40 }, (_, index) => `Player ${index}`)));
  expect(shown()).toHaveLength(12);
  // One look at the end adds one step: 12 and 12 make 24.
  act(() => jest.advanceTimersByTime(200));
  expect(shown()).toHaveLength(24);
  endY = 5000;
  act(() => jest.advanceTimersByTime(5000));
  expect(shown()).toHaveLength(24);
});
