import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { CoreColor } from '#/ui/theme/colors';
import { CoreAnimationDuration } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import type { MessageHighlight } from './MessageHighlight';

interface ChatMessageHighlightProps {
  highlight: MessageHighlight;
  messageId: string;
}

/** A light over a bubble that comes up after a jump to its message and goes out again. */
export const ChatMessageHighlight = observer(function ChatMessageHighlight({
  highlight,
  messageId,
}: ChatMessageHighlightProps) {
  const { coreColors } = useTheme().theme;
  const isLit = highlight.isLit(messageId);
  useEffect(() => {
    if (!isLit) return;
    const timer = setTimeout(() => highlight.clear(messageId), CoreAnimationDuration.Slow);
    return () => clearTimeout(timer);
  }, [highlight, messageId, isLit]);
  return (
    <Animated.View
      style={[
        styles.light,
        { backgroundColor: coreColors[CoreColor.TransparentLight300], opacity: isLit ? 1 : 0 },
      ]}
    />
  );
});

const styles = StyleSheet.create({
  light: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'none',
    transitionProperty: 'opacity',
    transitionDuration: CoreAnimationDuration.Slow,
    transitionTimingFunction: 'ease-in-out',
  } as ViewStyle,
});
