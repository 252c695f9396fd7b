/*
 * Puts a translated heading above the theme carousel in a bottom sheet; it holds no state and
 * passes the carousel nothing, so choosing a theme is wholly the carousel's work.
 */
import { __ } from '#/i18n/translate';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ThemeCarousel } from './ThemeCarousel';

/**
 * A lower bound, not a fixed height: taller content can still make the sheet grow.
 */
const SMALLEST_HEIGHT = 100;

/** The app behind it takes the chosen theme at once. */
export const ThemesSheet = () => (
  <BaseBottomSheetView style={{ minHeight: SMALLEST_HEIGHT }}>
    <VStack gap={DimensionSpace.Large} style={{ paddingBottom: DimensionSpace.Large }}>
      <Headline center size={TextSize.Size4}>
        {__('TOVAK-MOBILE_ACCOUNT_SETTINGS_THEMES_TITLE')}
      </Headline>
      <ThemeCarousel />
    </VStack>
  </BaseBottomSheetView>
);
