/*
 * Plays a vector animation in the browser with a player that is loaded when first needed. Until
 * then the placeholder stands in the container. Once the player is there, an effect builds the
 * animation, and builds it anew when the source, colours or looping change.
 */
import type { AnimationItem } from 'lottie-web';
import { useEffect, useImperativeHandle, useReducer, useRef } from 'react';
import { View } from 'react-native';
import { LaterCode } from './LaterCode';
import { recolorLayers } from './recolorLayers';
import type { VectorAnimationProps } from './vectorAnimation';

const playerCode = new LaterCode(() => import('lottie-web/build/player/lottie_light'));

/** The browser's player has no colour filters: it is given a recoloured document. */
export function VectorAnimation({
  ref,
  source,
  autoPlay,
  loop,
  colorFilters = [],
  onAnimationFinish,
  placeholder,
  style,
  testID,
}: VectorAnimationProps) {
  const container = useRef<View>(null);
  const player = useRef<AnimationItem>(undefined);
  // Held in a ref, so that a new callback reaches the running animation without rebuilding it.
  const finish = useRef(onAnimationFinish);
  // Compared as text: an equal list in a new array doesn't rebuild the animation.
  const filters = JSON.stringify(colorFilters);
  // The loaded module is no React state, so its arrival has to force a render.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const lottie = playerCode.module?.default;

  useEffect(() => {
    finish.current = onAnimationFinish;
  });

  useEffect(() => {
    if (!lottie)
      playerCode.load().then(redraw, () => {
        // The app works without it, and the next animation fetches it again.
      });
  }, [lottie]);

  useEffect(() => {
    if (!lottie) return;
    // The cleanup has destroyed this one by now; only its frame and whether it was paused are
    // still read.
    const previous = player.current;
    const animation = lottie.loadAnimation({
      container: container.current as unknown as Element,
      animationData: recolorLayers(source, JSON.parse(filters) as { keypath: string; color: string }[]),
      renderer: 'svg',
      autoplay: false,
      loop,
    });
    animation.addEventListener('complete', () => finish.current?.(false));
    // In new colours, an animation goes on from where it was.
    if (previous ? !previous.isPaused : autoPlay) animation.goToAndPlay(previous?.currentFrame ?? 0, true);
    else animation.goToAndStop(previous?.currentFrame ?? 0, true);
    player.current = animation;
    return () => animation.destroy();
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [lottie, source, filters, loop]);

  // Does nothing before the first animation is built.
  useImperativeHandle(ref, () => ({ play: () => player.current?.goToAndPlay(0, true) }), []);

  return (
    <View ref={container} style={style} testID={testID}>
      {!lottie && placeholder}
    </View>
  );
}
