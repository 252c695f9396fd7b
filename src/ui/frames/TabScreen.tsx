/*
 * Lays out a tab's screen: a `BaseScreen` whose header holds a title row and optional extra
 * content inside a `CollapsibleScreenHeader`. Before drawing, it estimates whether the title fits
 * on one line between the account button and the icon button. The result picks either a large
 * title on one line or a smaller one that may take two.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { Icons } from '#/base/icons';
import { getFontScale } from '#/platform/fontScale';
import { Button } from '../controls/Button';
import { ButtonSize, ButtonVariant } from '../controls/buttonVocabulary';
import { useAppWidth } from '../hooks/useAppWidth';
import { IconSize } from '../icons/IconSize';
import { Headline } from '../primitives/Headline';
import { HStack } from '../primitives/Stack';
import { estimateTextWidth } from '../primitives/textWidth';
import { TestIdButtons } from '../testIds';
import { DimensionSpace, TextSize } from '../theme/scales';
import { BaseScreen, type BaseScreenProps } from './BaseScreen';
import { CollapsibleScreenHeader } from './CollapsibleScreenHeader';

/** A button at the end of a header's title row. */
export interface HeaderIconButton {
  icon: Icons;
  onPress: () => void;
  accessibilityLabel: string;
}

/**
 * Callers may set only these base props; padding and bottom inset are fixed by the frame.
 */
interface TabScreenProps extends Pick<
  BaseScreenProps,
  'name' | 'testID' | 'staticFooterContent' | 'contentKey' | 'scrollDisabled' | 'children'
> {
  /** Opens what is the user's own, at the start of the title row. */
  accountButton: ReactNode;
  title: string;
  iconButton?: HeaderIconButton;
  /** Below the title row. */
  extraHeaderContent?: ReactNode;
  hideExtraHeaderContentOnScroll?: boolean;
}

/**
 * Only feeds the estimate; the large title is drawn in `TextSize.Size1`, so a change there has to
 * be repeated here.
 */
const LARGE_TITLE_SIZE = 32;
/** What the account button and the screen's edges take of the title row, and what an icon button adds. */
const ROW_START_WIDTH = 92;
const ICON_BUTTON_WIDTH = 66;

/** The frame of the five tabs. */
export function TabScreen({
  accountButton,
  title,
  iconButton,
  extraHeaderContent,
  hideExtraHeaderContentOnScroll,
  ...screen
}: TabScreenProps) {
  // An app width of 390 leaves 390 - 92 = 298 points for the title, and 232 with an icon button.
  const freeWidth = useAppWidth() - ROW_START_WIDTH - (iconButton ? ICON_BUTTON_WIDTH : 0);
  // The whole title is estimated, not its longest word, since the large form has a single line. An
  // estimate of 8 gives 8 * 32 = 256 points at font scale 1: too long beside an icon button, but
  // fine without one.
  const isLong = estimateTextWidth(title) * LARGE_TITLE_SIZE * getFontScale() > freeWidth;
  return (
    <BaseScreen
      {...screen}
      skipPadding
      skipBottomInset
      headerContent={
        <CollapsibleScreenHeader
          collapsibleContent={extraHeaderContent}
          shouldCollapse={hideExtraHeaderContentOnScroll}
        >
          <HStack style={styles.titleRow}>
            {accountButton}
            <Headline
              size={isLong ? TextSize.Size3 : TextSize.Size1}
              numberOfLines={isLong ? 2 : 1}
              style={styles.title}
            >
              {title}
            </Headline>
            {iconButton && (
              <Button
                {...iconButton}
                variant={ButtonVariant.Ghost}
                size={ButtonSize.Medium}
                iconSize={IconSize.Large}
                testID={TestIdButtons.headerButton}
              />
            )}
          </HStack>
        </CollapsibleScreenHeader>
      }
    />
  );
}

/**
 * The title stretches over the free width, which pushes an icon button to the end of the row.
 */
const styles = StyleSheet.create({
  titleRow: { paddingHorizontal: DimensionSpace.Medium, paddingVertical: DimensionSpace.Smaller },
  title: { flex: 1 },
});
