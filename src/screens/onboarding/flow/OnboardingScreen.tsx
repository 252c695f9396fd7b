/*
 * Gives the pages of the welcome flow one layout: header, headline, paragraphs, picture and a
 * footer with the buttons. A page hands in its content and its name, and useOnboardingScreenCtas
 * turns the name into one or two buttons. The footer is as high with one button as with two.
 */
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { BaseScreen } from '#/ui/frames/BaseScreen';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace } from '#/ui/theme/scales';
import type { OnboardingPage } from './onboardingVariant';
import { useOnboardingScreenCtas } from './useOnboardingScreenCtas';

interface OnboardingScreenProps {
  /**
   * Names the page to BaseScreen and also selects the buttons, so it must be the page's own.
   */
  name: OnboardingPage;
  testID: string;
  headerContent: ReactNode;
  title: string;
  /**
   * Each paragraph is its own React key, so the texts of one page must differ.
   */
  body: readonly string[];
  /** The picture below the texts. */
  children: ReactNode;
}

/** A page of the welcome flow. */
export const OnboardingScreen = observer(function OnboardingScreen({
  name,
  testID,
  headerContent,
  title,
  body,
  children,
}: OnboardingScreenProps) {
  // secondaryCTA may be missing. A real but invisible button then fills its place and so follows
  // any change in button height; the no-break space gives its label a line to measure.
  const { primaryCTA, secondaryCTA } = useOnboardingScreenCtas(name);
  return (
    <BaseScreen
      name={name}
      testID={testID}
      headerContent={<View style={styles.header}>{headerContent}</View>}
      staticFooterContent={
        <VStack gap={DimensionSpace.Smaller} style={styles.footer}>
          <Button {...primaryCTA} />
          {secondaryCTA ? (
            <Button variant={ButtonVariant.Ghost} {...secondaryCTA} />
          ) : (
            // Keeps the first button in its place from page to page.
            <View aria-hidden pointerEvents="none" style={styles.hidden}>
              <Button isDisabled variant={ButtonVariant.Ghost} label={'\u00a0'} />
            </View>
          )}
        </VStack>
      }
    >
      <Headline>{title}</Headline>
      {body.map((text) => (
        <Text key={text} color={CoreColor.TextIconShade} style={styles.body}>
          {text}
        </Text>
      ))}
      <View style={styles.picture}>{children}</View>
    </BaseScreen>
  );
});

/**
 * The auto margins share out the free height above and below the picture, which centres it between
 * the texts and the footer. Opacity 0 hides the spare button but keeps its room.
 */
const styles = StyleSheet.create({
  header: { paddingHorizontal: DimensionSpace.Medium, paddingVertical: DimensionSpace.Large },
  body: { marginTop: DimensionSpace.Smaller },
  picture: { marginVertical: 'auto', paddingVertical: DimensionSpace.Medium },
  footer: { paddingVertical: DimensionSpace.Smaller },
  hidden: { opacity: 0 },
});
