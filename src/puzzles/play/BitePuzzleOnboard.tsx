/*
 * Steps through a list of tutorial slides and calls onComplete when the last one is confirmed or
 * the tutorial is skipped. The position is an index in component state and the slides are plain
 * data, so a page is added by extending the list alone. Nothing here remembers that the tutorial
 * was seen; that is up to the caller.
 */
import { type ComponentType, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { __skip, __todo } from '#/i18n/translate';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Center } from '#/ui/primitives/Center';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';

interface TutorialSlide {
  title: string;
  subtitle: string;
  /**
   * A component rather than an element: it is rendered without props, and only while its slide is
   * shown.
   */
  illustration: ComponentType;
}

/**
 * OverlapIllustration can be used above its declaration because function declarations are hoisted;
 * as a const it would not be initialised yet when this list is built.
 */
const TUTORIAL_SLIDES: readonly TutorialSlide[] = [
  {
    title: __skip('Welcome to Raduzo Zer Ivu'),
    subtitle: __skip("Let's start with the basics."),
    illustration: OverlapIllustration,
  },
];

/** What one should know before playing, page by page. */
export function BitePuzzleOnboard({ onComplete }: { onComplete: () => void }) {
  const [current, setCurrent] = useState(0);
  const slide = TUTORIAL_SLIDES[current];
  // Reached only with an empty list, since the button moves on only while there is a later slide.
  if (!slide) return null;
  // With a single slide, 0 equals 1 - 1, so the first press on the button already completes the
  // tutorial.
  const isLast = current === TUTORIAL_SLIDES.length - 1;
  const Illustration = slide.illustration;
  return (
    <VStack gap={DimensionSpace.Medium} style={styles.page}>
      <Center style={styles.illustration}>
        <Illustration />
      </Center>
      <Headline center size={TextSize.Size3}>
        {slide.title}
      </Headline>
      <Text center color={CoreColor.TextIconShade}>
        {slide.subtitle}
      </Text>
      <Button
        key={current}
        label={__todo('Next')}
        onPress={isLast ? onComplete : () => setCurrent(current + 1)}
      />
      <Button label={__todo('Skip tutorial')} variant={ButtonVariant.Secondary} onPress={onComplete} />
      <PaginationDots total={TUTORIAL_SLIDES.length} current={current} />
    </VStack>
  );
}

function PaginationDots({ total, current }: { total: number; current: number }) {
  const { coreColors } = useTheme().theme;
  return (
    <HStack center gap={DimensionSpace.Smaller}>
      {Array.from({ length: total }, (_, index) => {
        const color = index === current ? CoreColor.TextIconLight : CoreColor.TransparentLight200;
        return <View key={index} style={[styles.dot, { backgroundColor: coreColors[color] }]} />;
      })}
    </HStack>
  );
}

/** Two colours that mix into a third. */
function OverlapIllustration() {
  // On both axes of the 200-wide box the first square covers 25 to 125 and the second 75 to 175.
  // They overlap from 75 to 125, just where the 50-wide mix lies; it comes last so that it is
  // drawn on top.
  return (
    <View style={styles.overlap}>
      <View style={[styles.square, { top: 25, start: 25 }]} />
      <View style={[styles.square, { bottom: 25, end: 25 }]} />
      <View style={styles.mix} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, padding: DimensionSpace.Medium },
  illustration: { flex: 1 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  overlap: { width: 200, height: 200 },
  square: { position: 'absolute', width: 100, height: 100, backgroundColor: '#2A52CA' },
  mix: { position: 'absolute', top: 75, start: 75, width: 50, height: 50, backgroundColor: '#FF621F' },
});
