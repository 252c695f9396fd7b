import { useBottomSheet } from '@gorhom/bottom-sheet';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { SheetId } from '#/base/routeNames';
import { __todo } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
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
          snapPoints: ['50%', '90%'],
          // Its content scrolls; the handle moves it.
          enableContentPanningGesture: false,
          enableBlurKeyboardOnGesture: true,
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

const styles = StyleSheet.create({
  search: { marginHorizontal: DimensionSpace.Medium, marginBottom: DimensionSpace.Smaller },
});
