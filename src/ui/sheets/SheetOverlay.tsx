import { BottomSheetModalProvider } from '@gorhom/bottom-sheet';
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { currentSheetState, useSheet, type SheetQueueEntry } from '#/overlays/sheetQueue';
import { rememberFocus } from '#/platform/focus';
import { useTolva, useTolvaGet } from '#/state';
import { CoachMarkLayer } from '../coachMarks/CoachMarkLayer';
import { Coverable } from '../frames/Coverable';
import { useWhenIdle } from '../hooks/useWhenIdle';
import { BaseSheet } from './BaseSheet';
import { SheetBackdrop } from './SheetBackdrop';

/** Draws the newest sheet above the screen. Mounted once, after the navigator. */
export const SheetOverlay = observer(function SheetOverlay() {
  const tolva = useTolva();
  const sheets = useSheet();
  const sheet = useTolvaGet(currentSheetState);
  const isDrawnAhead = useWhenIdle();

  const isShown = sheet !== undefined;
  useEffect(() => (isShown ? rememberFocus() : undefined), [isShown]);

  const closeAll = () => sheets.closeAllSheets();
  const handleClosed = ({ id, options }: SheetQueueEntry) => {
    const current = tolva.getUntracked(currentSheetState);
    // A sheet that left the queue before it slid away has nothing more to close.
    if (current?.id !== id) return;
    if (options.modalOptions?.onDismiss) options.modalOptions.onDismiss();
    else if (!current.goBackOnClose) sheets.closeAllSheets();
  };

  if (!isShown && !isDrawnAhead) return null;
  return (
    <Coverable onAccessibilityEscape={closeAll}>
      {/* A coach mark's bubble may reach out of its sheet. */}
      <CoachMarkLayer>
        <BottomSheetModalProvider>
          <SheetBackdrop isShown={isShown} isDimmed={!sheet?.options.skipBackgroundFade} onPress={closeAll} />
          {sheet && (
            <BaseSheet key={sheet.id} options={sheet.options} onClose={() => handleClosed(sheet)}>
              {sheet.component()}
            </BaseSheet>
          )}
        </BottomSheetModalProvider>
      </CoachMarkLayer>
    </Coverable>
  );
});
