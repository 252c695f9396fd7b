/*
 * Builds a section that folds open and shut from an item that owns the open state, a trigger that
 * flips it and a content box that animates its height. The item hands state, toggle and duration
 * down through a context, so trigger and content can sit at any depth inside it. A press redraws
 * both: the trigger mirrors its icon, while the content moves a progress between 0 and 1 and
 * multiplies it with the measured height. The content stays mounted while closed, so its children
 * keep their state.
 */
import { createContext, useContext, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Icons } from '#/base/icons';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { HStack, VStack } from '../primitives/Stack';
import { CoreAnimationDuration, DimensionSpace } from '../theme/scales';
import { Pressable } from './Pressable';

interface AccordionItemState {
  isOpen: boolean;
  toggle: () => void;
  animationDuration: number;
}

/**
 * The undefined default lets the hook detect a part that stands outside an item.
 */
export const AccordionItemContext = createContext<AccordionItemState | undefined>(undefined);

export function useAccordionItem(): AccordionItemState {
  const item = useContext(AccordionItemContext);
  if (!item) throw new Error('useAccordionItem must be used within an AccordionItem');
  return item;
}

interface AccordionItemProps {
  openByDefault?: boolean;
  animationDuration?: number;
  /** A trigger and a content. */
  children: ReactNode;
}

export function AccordionItem({
  openByDefault = false,
  animationDuration = CoreAnimationDuration.Fast,
  children,
}: AccordionItemProps) {
  const [isOpen, setOpen] = useState(openByDefault);
  // Works from the previous state, so two presses before a redraw cancel out.
  const toggle = () => setOpen((wasOpen) => !wasOpen);
  return (
    <AccordionItemContext value={{ isOpen, toggle, animationDuration }}>
      <VStack gap={DimensionSpace.Smaller}>{children}</VStack>
    </AccordionItemContext>
  );
}

export function AccordionTrigger({ children }: { children: ReactNode }) {
  const { isOpen, toggle, animationDuration } = useAccordionItem();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      hitSlop={{ top: 10, bottom: 10 }}
      onPress={toggle}
    >
      <HStack style={styles.trigger}>
        {children}
        <Animated.View
          style={
            {
              // The icon points to the side: turned it points up, mirrored then down.
              transform: [{ scaleY: isOpen ? 1 : -1 }, { rotate: '90deg' }],
              transitionProperty: 'transform',
              transitionDuration: animationDuration,
            } as ViewStyle
          }
        >
          <Icon name={Icons.Chevron} size={IconSize.Large} />
        </Animated.View>
      </HStack>
    </Pressable>
  );
}

export function AccordionContent({ children }: { children: ReactNode }) {
  const { isOpen, animationDuration } = useAccordionItem();
  // Stays 0 until the first layout, so even an open box has no height before that. Later layouts
  // update it too, and an open box follows children that grow.
  const naturalHeight = useSharedValue(0);
  // Starts at its end value, so a section that is open by default does not fade in.
  const progress = useSharedValue(isOpen ? 1 : 0);

  useEffect(() => {
    progress.set(withTiming(isOpen ? 1 : 0, { duration: animationDuration }));
  }, [isOpen, animationDuration, progress]);

  // With a natural height of 240 and a progress of 0.5 the box is 120 high and half transparent.
  const unfolding = useAnimatedStyle(() => ({
    height: naturalHeight.value * progress.value,
    opacity: progress.value,
  }));

  return (
    <Animated.View aria-hidden={!isOpen} style={[styles.content, unfolding]}>
      <View
        style={styles.body}
        onLayout={({ nativeEvent }) => {
          naturalHeight.set(nativeEvent.layout.height);
        }}
      >
        {children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  trigger: { justifyContent: 'space-between', alignItems: 'flex-start' },
  content: { overflow: 'hidden' },
  // Laid out at its own height, whatever the height of the box around it.
  body: { position: 'absolute', top: 0, start: 0, end: 0 },
});
