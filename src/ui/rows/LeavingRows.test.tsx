import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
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
  screen.rerender(list('Ev', 'Ada', 'Cy', 'Di'));
  act(() => jest.advanceTimersByTime(700));
  expect(shown()).toEqual(['Ev', 'Ada', 'Cy', 'Di']);
});
