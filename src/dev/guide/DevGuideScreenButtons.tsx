/*
 * Lays out samples of Button in its sizes and variants, with icons, in loading, inline and round
 * form, and a sample of the long press wrapper. The icons, the labelled grid and the round buttons
 * are mapped from lists, so a further combination there is one more entry. A timer flips the
 * loading samples; the other buttons keep fixed props.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Icons } from '#/base/icons';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { ScaleOnLongPress } from '#/ui/controls/ScaleOnLongPress';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { Section } from './Section';

const { Large, Medium, Small } = ButtonSize;
const { Primary, Secondary, Tertiary } = ButtonVariant;

const LOADING_CHANGE_MS = 5000;

/**
 * The label is both the text on the button and its React key, so each row needs its own. A row
 * without the last value passes isDisabled as undefined.
 */
const grid: readonly [label: string, size: ButtonSize, variant: ButtonVariant, isDisabled?: boolean][] = [
  ['LargePrimary', Large, Primary],
  ['LargePrimaryDisabled', Large, Primary, true],
  ['LargeSecondary', Large, Secondary],
  ['LargeSecondaryDisabled', Large, Secondary, true],
  ['LargeTertiary', Large, Tertiary],
  ['MediumPrimary', Medium, Primary],
  ['MediumSecondary', Medium, Secondary],
  ['MediumSecondaryDisabled', Medium, Secondary, true],
  ['MediumTertiary', Medium, Tertiary],
  ['SmallPrimary', Small, Primary],
  ['SmallSecondary', Small, Secondary],
  ['SmallSecondaryDisabled', Small, Secondary, true],
  ['SmallTertiary', Small, Tertiary],
];

/**
 * Pairs two variants with three sizes into one flat list of six: Secondary in Small, Medium and
 * Large, then Primary in the same order.
 */
const roundButtons = [Secondary, Primary].flatMap((variant) =>
  [Small, Medium, Large].map((size) => ({ variant, size })),
);

/**
 * Holds the timer's state in a component of its own, so each flip renders these three buttons
 * again and not the whole page with its icons and grid.
 */
function LoadingButtons() {
  const [isLoading, setLoading] = useState(false);
  useEffect(() => {
    // The interval is set up once, so it flips the value it is handed; a value read from the first
    // render would stay false and the buttons would never leave the loading state.
    const timer = setInterval(() => setLoading((wasLoading) => !wasLoading), LOADING_CHANGE_MS);
    return () => clearInterval(timer);
  }, []);
  return (
    <>
      <Button label="Large with loading" icon={Icons.Orvel} isLoading={isLoading} />
      <Button label="Medium with loading" size={Medium} variant={Secondary} isLoading={isLoading} />
      <Button label="Small with loading" size={Small} variant={Tertiary} isLoading={isLoading} />
    </>
  );
}

/**
 * The icon buttons show no text, so the icon's name serves as their accessibility label. The index
 * is good enough as a key for the round buttons because their list is fixed; they are labelled
 * 'Pen Icon 1' to 'Pen Icon 6'.
 */
export const DevGuideScreenButtons = () => (
  <>
    <Section>
      <HStack wrap>
        {Object.entries(Icons).map(([name, icon]) => (
          <Button key={name} icon={icon} variant={Secondary} accessibilityLabel={name} />
        ))}
      </HStack>
      <LoadingButtons />
      <Button label="Share my Orvel ID" variant={Secondary} icon={Icons.Orvel} />
      {grid.map(([label, size, variant, isDisabled]) => (
        <Button key={label} label={label} size={size} variant={variant} isDisabled={isDisabled} />
      ))}
      <Button isInline icon={Icons.Friends} label="LargeInlinePrimaryWithIcon" />
      <Button
        isInline
        icon={Icons.Friends}
        size={Medium}
        variant={Secondary}
        label="MediumInlineSecondaryWithIcon"
      />
      <Button
        isInline
        icon={Icons.Friends}
        size={Small}
        variant={Secondary}
        label="SmallInlineSecondaryWithIcon"
      />
      <HStack>
        {roundButtons.map((look, index) => (
          <Button
            key={index}
            isRound
            isInline
            icon={Icons.Pen}
            accessibilityLabel={`Pen Icon ${index + 1}`}
            {...look}
          />
        ))}
      </HStack>
    </Section>
    <Section title="Scale On Long Press">
      <ScaleOnLongPress onLongPress={() => {}}>
        <LongPressSample />
      </ScaleOnLongPress>
    </Section>
  </>
);

/**
 * A component of its own because it reads the theme through a hook, so a theme change renders just
 * this sample again on its account.
 */
function LongPressSample() {
  const { coreColors } = useTheme().theme;
  return (
    <View style={{ padding: DimensionSpace.Medium, backgroundColor: coreColors[CoreColor.Background] }}>
      <Text>Long press me</Text>
    </View>
  );
}
