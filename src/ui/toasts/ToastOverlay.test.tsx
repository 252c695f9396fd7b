/*
 * Runs the overlay against a real store and toast queue, with a clock that the tests move by hand.
 * Toasts are queued before the first drawing, so the overlay finds them waiting when it mounts.
 * The tests cover early presses, announcements, the place of a toast beside a sheet, and the
 * change from one toast to the next.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Icons } from '#/base/icons';
import { SheetId } from '#/base/routeNames';
import { sheetState } from '#/overlays/sheetQueue';
import { showErrorToast, showFeedbackToast } from '#/overlays/showToast';
import { Tolva, TolvaRoot } from '#/state';
import { veskClientState } from '#/telemetry/veskClientState';
import { VeskClient } from '#/telemetry/VeskClient';
import { TestIdToasts } from '../testIds';
import { ToastOverlay } from './ToastOverlay';

// Has the shape of a shared value, with a keyboard that stays closed.
jest.mock('#/platform/keyboardHeight', () => ({ useKeyboardHeight: () => ({ value: 0 }) }));

// The clock must be replaced before anything is drawn, because a toast starts its timers when it
// mounts.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Returns the store so that a test can go on changing it after the first drawing.
 */
function renderToasts(show: (tolva: Tolva) => void): Tolva {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(veskClientState, new VeskClient(() => Promise.resolve(200)));
  show(tolva);
  // Without initial metrics the provider would wait for a native measurement before it draws its
  // children. The insets of 0 also explain the top of 0 expected below.
  render(
    <SafeAreaProvider
      initialMetrics={{
        frame: { x: 0, y: 0, width: 0, height: 0 },
        insets: { top: 0, bottom: 0, left: 0, right: 0 },
      }}
    >
      <TolvaRoot tolva={tolva}>
        <ToastOverlay />
      </TolvaRoot>
    </SafeAreaProvider>,
  );
  return tolva;
}

test('a press meant for what a toast has just covered does nothing', () => {
  const action = jest.fn();
  const cta = { title: 'go', action, telemetryOption: 'go' };
  renderToasts((tolva) => showFeedbackToast(tolva, { title: 'news', icon: Icons.Star, cta }));
  // No time has passed since the toast was drawn, so this press is ignored.
  fireEvent.press(screen.getByText('go'));
  expect(action).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(500));
  fireEvent.press(screen.getByText('go'));
  expect(action).toHaveBeenCalledTimes(1);
});

test("a toast is told to a phone's screen reader when it comes", () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockClear();
  renderToasts((tolva) => {
    showErrorToast(tolva, { title: 'first', message: 'more' });
    showErrorToast(tolva, { title: 'second' });
  });
  // Only the toast on show is announced, its title and message on separate lines. The second is
  // still queued.
  expect(announce.mock.calls).toEqual([['first\nmore']]);
  // 3000 ms on show and 250 ms to leave, after which the second toast mounts and speaks.
  act(() => jest.advanceTimersByTime(3250));
  expect(announce).toHaveBeenLastCalledWith('second');
});

const openSheet = (tolva: Tolva) => void tolva.get(sheetState).showSheet(SheetId.PlayerInfo, () => <></>);

test('a toast leaves the buttons of an open sheet free', () => {
  renderToasts((tolva) => {
    openSheet(tolva);
    showErrorToast(tolva, { title: 'news' });
  });
  // The sheet was open at the first drawing, so the toast starts at the top and no time needs to
  // pass.
  expect(screen.getByTestId(TestIdToasts.container)).toHaveStyle({ top: 0 });
});

test('a toast makes way for a sheet that opens', () => {
  const tolva = renderToasts((store) => showErrorToast(store, { title: 'news' }));
  act(() => openSheet(tolva));
  act(() => jest.advanceTimersByTime(100));
  expect(screen.getByTestId(TestIdToasts.container)).toHaveAnimatedStyle({ top: 0 });
});

test('a toast waits until the one before it has had its time and left', () => {
  renderToasts((tolva) => {
    showErrorToast(tolva, { title: 'first' });
    showErrorToast(tolva, { title: 'second' });
  });
  const isShown = (title: string) => screen.queryByText(title) !== null;
  act(() => jest.advanceTimersByTime(2999));
  expect([isShown('first'), isShown('second')]).toEqual([true, false]);
  // Brings the clock to 3249, one short of the 3250 at which the first toast is closed.
  act(() => jest.advanceTimersByTime(1 + 249));
  expect(isShown('second')).toBe(false);
  act(() => jest.advanceTimersByTime(1));
  expect([isShown('first'), isShown('second')]).toEqual([false, true]);
});
