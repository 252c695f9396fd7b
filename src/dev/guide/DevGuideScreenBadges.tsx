/*
 * Shows samples of the badges: plain counts, animated ones, one for unseen content and the one for
 * new features. The animated samples share a count that a timer moves on, the unseen sample is
 * switched by a button, and the rest are static.
 */
import { useEffect, useState } from 'react';
import { Icons } from '#/base/icons';
import { Animations } from '#/ui/animations/Animation';
import { Badge } from '#/ui/badges/Badge';
import { NewFeatureBadge } from '#/ui/badges/NewFeatureBadge';
import { Button } from '#/ui/controls/Button';
import { AnimatedBadge, UnseenBadge } from '#/ui/navigation/TabBadges';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { useTheme } from '#/ui/theme/useTheme';
import { Section } from './Section';

/**
 * Rises to 15 and falls again, so the animated badges show growth, decline, the step between one
 * and two digits and, when the list wraps from 5 to 0, the change to an empty count.
 */
const COUNTS = [0, 1, 5, 9, 12, 15, 9, 5];
const COUNT_CHANGE_MS = 2000;

export function DevGuideScreenBadges() {
  const { coreColors } = useTheme().theme;
  // Shared by the two recoloured samples. The text colour is given as a token, while the style
  // needs the colour value that the theme holds for it.
  const accent = {
    textColor: CoreColor.TextIconOnPrimary,
    style: { backgroundColor: coreColors[CoreColor.ButtonPrimary] },
  };
  return (
    <>
      <Section title="Badges">
        <HStack>
          <Badge count={5} />
          <Badge count={105} />
          <Badge count={5} {...accent} />
          <Badge count={105} {...accent} />
        </HStack>
      </Section>
      <SectionAnimatedBadges />
      <UnseenBadgeSection />
      <Section title="New Feature Badge">
        <HStack>
          <NewFeatureBadge />
        </HStack>
      </Section>
    </>
  );
}

function SectionAnimatedBadges() {
  const [step, setStep] = useState(0);
  useEffect(() => {
    // The updater gets the previous step, so the effect needs no dependencies and a single timer
    // runs until the cleanup stops it on unmount.
    const timer = setInterval(() => setStep((previous) => previous + 1), COUNT_CHANGE_MS);
    return () => clearInterval(timer);
  }, []);
  // The step keeps growing and the remainder wraps it around the eight counts: step 10 gives index
  // 2 and so a count of 5. The index stays within the list, so the fallback to 0 does not come
  // into play.
  const count = COUNTS[step % COUNTS.length] ?? 0;
  return (
    <Section title="Animated Badges">
      <HStack>
        <AnimatedBadge
          count={count}
          iconAnimation={Animations.BellNotification}
          icon={Icons.Notification}
          iconColor={CoreColor.TextIconLight}
        />
        <AnimatedBadge
          count={count}
          iconAnimation={Animations.ChatNotification}
          icon={Icons.Chat}
          iconColor={CoreColor.TextIconShade}
        />
        <Text>{`Count: ${count}`}</Text>
      </HStack>
    </Section>
  );
}

function UnseenBadgeSection() {
  const [isSeen, setSeen] = useState(false);
  return (
    <Section title="Unseen Badges">
      <HStack>
        <UnseenBadge isSeen={isSeen} icon={Icons.FindFriends} iconColor={CoreColor.TabTextActiveColor} />
        <Button label="Toggle unseen badge" onPress={() => setSeen(!isSeen)} />
      </HStack>
    </Section>
  );
}
