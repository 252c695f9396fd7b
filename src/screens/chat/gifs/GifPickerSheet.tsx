/*
 * Shows a sheet with a search field above a grid of GIFs, and gives the chosen one to whoever
 * opened it. The opener wraps the caller's callback so that the sheet is told to close before the
 * choice is passed on. Typed text reaches the field at once and the data hook after a pause; what
 * the hook returns decides whether an error, an empty notice, a loading area or the grid appears.
 */
import { useBottomSheet } from '@gorhom/bottom-sheet';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Icons } from '#/base/icons';
import { SheetId } from '#/base/routeNames';
import { __todo } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { dismissKeyboard } from '#/platform/keyboard';
import { InputField } from '#/ui/controls/InputField';
import { useDebounce } from '#/ui/hooks/useDebounce';
import { VisibleSheetArea } from '#/ui/sheets/VisibleSheetArea';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { TestIdInputs, TestIdSheets } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { GifGrid } from './GifGrid';
import type { GifItem } from './gifService';
import { useGifPickerData } from './useGifPickerData';

const SEARCH_DEBOUNCE_MS = 500;
const SNAP_POINTS = ['50%', '90%'];
/**
 * Derived from the list, so it still means the highest point if a snap point is added below it.
 */
const EXPANDED_INDEX = SNAP_POINTS.length - 1;

/** Opens the choice of GIFs. */
export function useShowGifPickerSheet(): (onGifSelect: (item: GifItem) => void) => void {
  const sheet = useSheet();
  return useCallback(
    (onGifSelect) => {
      const select = (item: GifItem) => {
        sheet.closeVisibleSheet();
        onGifSelect(item);
      };
      void sheet.showSheet(SheetId.GifPicker, () => <GifPickerSheet onGifSelect={select} />, {
        modalOptions: {
          enableDynamicSizing: false,
          snapPoints: SNAP_POINTS,
          // Its content scrolls; the handle moves it.
          enableContentPanningGesture: false,
        },
      });
    },
    [sheet],
  );
}

const GifPickerSheet = observer(function GifPickerSheet({
  onGifSelect,
}: {
  onGifSelect: (item: GifItem) => void;
}) {
  const { expand } = useBottomSheet();
  const { items, isEmpty, isLoading, error, search, loadMore } = useGifPickerData();
  const [text, setText] = useState('');
  const searchSoon = useDebounce(search, SEARCH_DEBOUNCE_MS);
  useDismissKeyboardWhenMovingFromExpandedSnapPoint();
  return (
    <VisibleSheetArea testID={TestIdSheets.gifPicker}>
      <InputField
        icon={Icons.Search}
        value={text}
        placeholder={__todo('Search GIFs')}
        returnKeyType="search"
        testID={TestIdInputs.gifSearch}
        onChangeText={(next) => {
          setText(next);
          // A submit searches without this wait. The delayed call then brings the same text, and
          // the data hook keeps its state for an unchanged query, so the pages already loaded
          // aren't reset.
          searchSoon(next);
        }}
        onSubmit={search}
        onFocus={() => expand()}
        style={styles.search}
      />
      {error && <EmptyArea title={__todo('Unable to load GIFs')} body={error.message} />}
      {isEmpty && <EmptyArea title={__todo('No GIFs found')} body={__todo('Try a different search term.')} />}
      {isLoading && <LoadingArea />}
      {items.length > 0 && <GifGrid items={items} onPress={onGifSelect} onEndReached={loadMore} />}
    </VisibleSheetArea>
  );
});

/** The sheet's own `enableBlurKeyboardOnGesture` answers only to its library's text field. */
function useDismissKeyboardWhenMovingFromExpandedSnapPoint(): void {
  // The index is fractional between snap points, so it leaves 1 as soon as a drag begins, and the
  // keyboard goes then rather than at the end. The position is the sheet's upper edge, which grows
  // on the way down: from index 1 at 80 to 0.95 at 95 dismisses, while a move up doesn't. On the
  // first run there is no earlier value and nothing happens. The reaction runs on the UI thread,
  // hence scheduleOnRN.
  const { animatedIndex, animatedPosition } = useBottomSheet();
  useAnimatedReaction(
    () => ({ isExpanded: animatedIndex.value === EXPANDED_INDEX, top: animatedPosition.value }),
    (now, before) => {
      // Only downwards: a keyboard that shrinks the window moves the snap point up, away from the sheet.
      if (before?.isExpanded && !now.isExpanded && now.top > before.top) scheduleOnRN(dismissKeyboard);
    },
  );
}

const styles = StyleSheet.create({
  search: { marginHorizontal: DimensionSpace.Medium, marginBottom: DimensionSpace.Smaller },
});
