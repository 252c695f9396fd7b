/*
 * Lays out the quick messages in one scrolling list of sections, with a fixed bar of category
 * buttons beneath it. Both are drawn from the same list of sections, so they agree in order and
 * content. The scrolling hook links them: it gets each section's measured place and the scroll
 * events, and returns the highlighted category, which colors a section title and a button alike. A
 * press on a button scrolls the list, while a press on a chip passes its key to the caller.
 */
import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { __ } from '#/i18n/translate';
import type { QuickMessageCategory, QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { VisibleSheetArea } from '#/ui/sheets/VisibleSheetArea';
import { TEST_ID_PREFIX } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { useCategoryScrolling } from './categoryScrolling';
import { QuickMessageChip } from './QuickMessageChip';
import { type QuickMessageSection, quickMessageSections } from './quickMessageSections';

/** All quick messages by category, as high as the visible part of their sheet. */
export function QuickMessagesSheet({ onSelect }: { onSelect: (key: QuickMessageKey) => void }) {
  // Shared with the scrolling hook, which moves the list through it. It is null until the list is
  // mounted.
  const list = useRef<ScrollView>(null);
  // Sections report their layout after they are drawn, and a category can't be scrolled to before
  // that. The layouts are relative to the scrolled content, as the sections are its direct
  // children, so their y compares directly with the scroll offset. Another view wrapped around a
  // section would break this.
  const { highlighted, setLayout, scrollToCategory, onScroll } = useCategoryScrolling(list);
  return (
    <VisibleSheetArea>
      <ScrollView
        ref={list}
        testID={`${TEST_ID_PREFIX}qm_sheet-scroll-view`}
        scrollEventThrottle={16}
        onScroll={onScroll}
        style={styles.list}
        contentContainerStyle={styles.content}
      >
        {quickMessageSections.map((section) => (
          <View
            key={section.category}
            testID={`${TEST_ID_PREFIX}qm_sheet-category-${section.category}`}
            onLayout={({ nativeEvent }) => setLayout(section.category, nativeEvent.layout)}
          >
            <Section {...section} isHighlighted={section.category === highlighted} onSelect={onSelect} />
          </View>
        ))}
      </ScrollView>
      <CategoryBar highlighted={highlighted} onPress={scrollToCategory} />
    </VisibleSheetArea>
  );
}

/**
 * Takes over all the fields of a section, which lets the sheet spread one into it.
 */
interface SectionProps extends QuickMessageSection {
  isHighlighted: boolean;
  onSelect: (key: QuickMessageKey) => void;
}

/**
 * The title is translated here and followed by the number of messages, so a section with 12 of
 * them ends in "(12)".
 */
function Section({ icon, title, messages, isHighlighted, onSelect }: SectionProps) {
  const color = isHighlighted ? CoreColor.TextIconLight : CoreColor.TextIconShade;
  return (
    <VStack gap={DimensionSpace.Medium}>
      <HStack center gap={DimensionSpace.Smaller}>
        <Icon name={icon} size={IconSize.Medium} color={color} />
        <Text bold size={TextSize.Size3} color={color}>
          {`${__(title)} (${messages.length})`}
        </Text>
      </HStack>
      <HStack wrap style={styles.messages}>
        {messages.map((key) => (
          <QuickMessageChip key={key} quickMessageKey={key} onPress={onSelect} />
        ))}
      </HStack>
    </VStack>
  );
}

interface CategoryBarProps {
  /**
   * Without a value no button is marked, and each of them can be pressed.
   */
  highlighted?: QuickMessageCategory;
  onPress: (category: QuickMessageCategory) => void;
}

function CategoryBar({ highlighted, onPress }: CategoryBarProps) {
  const { coreColors, tabBackground } = useTheme().theme;
  // The bar is at the bottom edge of the sheet, so the device's inset is added to its own padding.
  // With an inset of 34 the buttons end 34 points higher than without one.
  const { bottom } = useSafeAreaInsets();
  return (
    <HStack
      gap={DimensionSpace.Smallest}
      style={[
        styles.bar,
        {
          paddingBottom: bottom + DimensionSpace.Medium,
          backgroundColor: coreColors[tabBackground],
          borderTopColor: coreColors[CoreColor.Tertiary],
        },
      ]}
    >
      {quickMessageSections.map(({ category, icon, title }) => {
        // The highlighted button ignores presses, as the list already stands at its category. The
        // highlight is a light background, so the icon turns dark to remain visible on it.
        const isHighlighted = category === highlighted;
        return (
          <Button
            key={category}
            isRound
            variant={ButtonVariant.Ghost}
            size={ButtonSize.Small}
            icon={icon}
            iconSize={IconSize.Large}
            labelColor={isHighlighted ? CoreColor.NeutralDark1000 : CoreColor.TextIconShade}
            accessibilityLabel={__(title)}
            onPress={() => !isHighlighted && onPress(category)}
            contentStyle={[
              styles.category,
              isHighlighted && { backgroundColor: coreColors[CoreColor.TextIconLight] },
            ]}
          />
        );
      })}
    </HStack>
  );
}

/**
 * The list takes the height that the bar leaves, which keeps the bar in view while the messages
 * scroll.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { gap: DimensionSpace.Medium, padding: DimensionSpace.Small, paddingTop: 0 },
  messages: { justifyContent: 'center' },
  bar: { justifyContent: 'center', paddingTop: DimensionSpace.Medium, borderTopWidth: 1 },
  category: { borderRadius: 100 },
});
