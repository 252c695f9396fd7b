/*
 * Lays a flash over a message bubble while MessageHighlight lists its id. Light mounts when the id
 * is added, starts a timer as long as its animation, then calls goOut, which removes the id and so
 * unmounts it. A second jump while the id is listed changes nothing, so the flash isn't restarted.
 */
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

/** Lights a bubble up after a jump to its message. */
export const ChatMessageHighlight = observer(function ChatMessageHighlight(props: ChatMessageHighlightProps) {
  return props.highlight.isLit(props.messageId) && <Light {...props} />;
});

/** Comes up in a second and goes out in another. */
const LIGHT_MS = 2 * CoreAnimationDuration.Slow;

function Light({ highlight, messageId }: ChatMessageHighlightProps) {
  const { coreColors } = useTheme().theme;
  // An unmount before the end clears the timer but leaves the id listed, so a row mounted again
  // flashes from the start.
  useEffect(() => {
    const timer = setTimeout(() => highlight.goOut(messageId), LIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlight, messageId]);
  return (
    <Animated.View style={[styles.light, { backgroundColor: coreColors[CoreColor.TransparentLight300] }]} />
  );
}

/**
 * Opacity is 0 at both ends and 1 halfway; pointerEvents none lets a long press reach the bubble
 * under it.
 */
const styles = StyleSheet.create({
  light: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'none',
    opacity: 0,
    animationName: { '50%': { opacity: 1 } },
    animationDuration: LIGHT_MS,
    animationTimingFunction: 'ease-in-out',
  } as ViewStyle,
});
