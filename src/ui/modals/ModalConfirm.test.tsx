/*
 * Tests confirmation dialogs together with their queue and overlay. Requests are queued before
 * anything is rendered, and a list records which of them were confirmed. Advancing the fake timers
 * ends the slide, after which a closed dialog leaves the queue and the next one can show.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Tolva, TolvaRoot } from '#/state';
import { TestIdButtons } from '../testIds';
import { ModalOverlay } from './ModalOverlay';
import { showConfirmModal } from './showConfirmModal';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Three requests are made but the tests meet only two dialogs, since the repeated one is expected
 * to be dropped. The returned array is the one that later presses push to, so it can be checked at
 * any point.
 */
function setUp() {
  const tolva = new Tolva();
  const confirmed: string[] = [];
  const ask = (title: string) =>
    showConfirmModal(tolva, {
      title,
      confirmButtonProps: { label: 'Yes', onPress: () => confirmed.push(title) },
    });
  // A second tap on what raised it.
  ask('first');
  ask('first');
  ask('second');
  render(
    <TolvaRoot tolva={tolva}>
      <ModalOverlay />
    </TolvaRoot>,
  );
  return confirmed;
}
const press = (testID: string) => fireEvent.press(screen.getByTestId(testID));
/**
 * The time has to outlast the closing animation, because the entry is removed only when that has
 * finished.
 */
const finishAnimations = () => act(() => jest.advanceTimersByTime(1000));

test('a confirmation counts once, however often it is pressed, and the next dialog follows', () => {
  const confirmed = setUp();
  press(TestIdButtons.confirm);
  // This press arrives while the dialog is still sliding away, so it must not add a second
  // 'first'.
  press(TestIdButtons.confirm);
  finishAnimations();
  expect(confirmed).toEqual(['first']);
  expect(screen.queryByText('first')).toBeNull();
  press(TestIdButtons.confirm);
  finishAnimations();
  expect(confirmed).toEqual(['first', 'second']);
  expect(screen.queryByTestId(TestIdButtons.confirm)).toBeNull();
});

test('cancelling confirms nothing', () => {
  const confirmed = setUp();
  press(TestIdButtons.cancelRequestCTA);
  finishAnimations();
  expect(confirmed).toEqual([]);
  expect(screen.getByText('second')).toBeTruthy();
});
