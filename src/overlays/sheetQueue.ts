import type { BottomSheetModalProps } from '@gorhom/bottom-sheet';
import type { ReactElement } from 'react';
import { WARN_DEV } from '#/base/logging';
import type { SheetId } from '#/base/routeNames';
import { dismissKeyboard, isKeyboardVisible } from '#/platform/keyboard';
import { signInState, tolvaComputed, tolvaSingleton, tolvaState, type Tolva } from '#/state';

export interface SheetOptions {
  /** A dismissal of this sheet leaves the sheets below it open: its opener takes it off by itself. */
  goBackOnClose?: boolean;
  /** Settings of the bottom sheet that replace the usual ones. */
  modalOptions?: Partial<BottomSheetModalProps>;
  /** Drawn inside the sheet's background, behind the content. */
  sheetBackgroundExtraElement?: ReactElement;
  /** Drawn right after the drag handle. */
  sheetHandleExtraElement?: ReactElement;
  /** Leaves the screen behind the sheet undimmed. */
  skipBackgroundFade?: boolean;
}

export interface SheetQueueEntry {
  component: () => ReactElement;
  id: number;
  sheetId: SheetId;
  goBackOnClose?: boolean;
  options: SheetOptions;
}

/** The open sheets, oldest first. The last one shows. */
export const sheetQueueState = tolvaState<readonly SheetQueueEntry[]>({
  debugName: 'sheetQueueState',
  default: [],
  equals: Object.is,
  userBound: true,
});

export const currentSheetState = tolvaComputed<SheetQueueEntry | undefined>({
  debugName: 'currentSheetState',
  get: ({ get }) => get(sheetQueueState).at(-1),
  equals: Object.is,
});

export class SheetController {
  private nextId = 1;

  constructor(private readonly tolva: Tolva) {}

  get isSheetShowing(): boolean {
    return this.tolva.get(sheetQueueState).length > 0;
  }

  /** Opens a sheet above those that are open. Settles when it is open, or refused because it shows already. */
  async showSheet(
    sheetId: SheetId,
    component: () => ReactElement,
    options: SheetOptions = {},
  ): Promise<void> {
    const isCurrent = this.tolva.get(signInState).hold();
    if (isKeyboardVisible()) await dismissKeyboard();
    // The next user gets no sheet of the last one's.
    if (!isCurrent()) return;
    if (this.tolva.getUntracked(currentSheetState)?.sheetId === sheetId) {
      WARN_DEV('Sheet is already showing', { sheetId });
      return;
    }
    const entry = { component, id: this.nextId++, sheetId, goBackOnClose: options.goBackOnClose, options };
    this.tolva.set(sheetQueueState, (queue) => [...queue, entry]);
  }

  /** Call it before `closeVisibleSheet` to return to the sheet below. */
  setVisibleAsGoBackSheet(): void {
    this.tolva.set(sheetQueueState, (queue) =>
      queue.map((entry, index) => (index === queue.length - 1 ? { ...entry, goBackOnClose: true } : entry)),
    );
  }

  closeVisibleSheet(): void {
    this.tolva.set(sheetQueueState, (queue) => queue.slice(0, -1));
  }

  closeAllSheets(): void {
    this.tolva.reset(sheetQueueState);
  }
}

export const [sheetState, useSheet] = tolvaSingleton({
  debugName: 'sheetState',
  create: (tolva) => new SheetController(tolva),
});
