/*
 * Exercises the sheet queue with a mocked keyboard. With the keyboard hidden, `showSheet` reaches
 * the queue without an `await`, so a sheet is open as soon as the call returns, and many tests
 * drop the promise. With it visible, a sign-out or another sheet can come in between.
 */
import { SheetId } from '#/base/routeNames';
import { dismissKeyboard, isKeyboardVisible } from '#/platform/keyboard';
import { signInState, Tolva } from '#/state';
import { sheetQueueState, sheetState } from './sheetQueue';

// A bare `jest.fn()` returns undefined, so the keyboard counts as hidden unless a test says
// otherwise.
jest.mock('#/platform/keyboard', () => ({ isKeyboardVisible: jest.fn(), dismissKeyboard: jest.fn() }));

const setUp = () => {
  const tolva = new Tolva();
  const sheets = tolva.get(sheetState);
  const open = (id: SheetId) => sheets.showSheet(id, () => null as never);
  const queue = () => tolva.get(sheetQueueState).map(({ sheetId }) => sheetId);
  return { tolva, sheets, open, queue };
};

test('a sheet that waits for the keyboard never opens for the next user', async () => {
  jest.mocked(isKeyboardVisible).mockReturnValueOnce(true);
  const { tolva, open, queue } = setUp();
  const opening = open(SheetId.PlayerInfo);
  // Runs while `showSheet` is suspended: even an `await` of undefined lets this line go first.
  tolva.get(signInState).end();
  await opening;
  expect(queue()).toEqual([]);
});

test('only the sheet that shows is refused a second time', async () => {
  const { open, queue } = setUp();
  void open(SheetId.PlayerInfo);
  void open(SheetId.PlayerInfo);
  void open(SheetId.PlayerMore);
  // Accepted, although the same sheet is open further down: `PlayerMore` is on top, and only the
  // top is compared.
  await open(SheetId.PlayerInfo);
  expect(queue()).toEqual([SheetId.PlayerInfo, SheetId.PlayerMore, SheetId.PlayerInfo]);
});

test('going back shows the sheet below, and only the one left was marked', () => {
  const { tolva, sheets, open } = setUp();
  void open(SheetId.PlayerInfo);
  void open(SheetId.PlayerMore);
  sheets.setVisibleAsGoBackSheet();
  expect(tolva.get(sheetQueueState).at(-1)?.goBackOnClose).toBe(true);
  sheets.closeVisibleSheet();
  expect(tolva.get(sheetQueueState)).toMatchObject([
    { sheetId: SheetId.PlayerInfo, goBackOnClose: undefined },
  ]);
});

test('ids are never used again', () => {
  const { tolva, sheets, open } = setUp();
  void open(SheetId.Themes);
  sheets.closeAllSheets();
  void open(SheetId.Themes);
  // The first sheet took id 1, and closing all sheets empties the queue without resetting the
  // counter.
  expect(tolva.get(sheetQueueState)[0]?.id).toBe(2);
});

test('a sheet waits for the keyboard to go, and is compared with what shows then', async () => {
  const { open, queue } = setUp();
  let keyboardGone = () => {};
  jest.mocked(isKeyboardVisible).mockReturnValueOnce(true);
  jest.mocked(dismissKeyboard).mockReturnValueOnce(new Promise((resolve) => (keyboardGone = resolve)));
  const waiting = open(SheetId.ChatMore);
  // The mocked `true` was used up by the first sheet, so this one opens at once and overtakes it.
  void open(SheetId.GifPicker);
  expect(queue()).toEqual([SheetId.GifPicker]);
  keyboardGone();
  await waiting;
  expect(queue()).toEqual([SheetId.GifPicker, SheetId.ChatMore]);
});

test('no sheet of one user is open for the next', () => {
  const { tolva, sheets, open } = setUp();
  void open(SheetId.PlayerInfo);
  // The queue is `userBound`: the end of the sign-in empties it without a call to the controller.
  tolva.get(signInState).end();
  expect(sheets.isSheetShowing).toBe(false);
});
