import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import background from '#assets/backgrounds/splash_bg.png';
import intro from '#assets/videos/Video.mp4';
import { appStateStatus } from '#/device/appStatus';
import { useTolvaChangeCallback } from '#/state';
import { FadeInFadeOut } from '#/ui/primitives/FadeInFadeOut';

interface IntroVideoProps {
  isPaused: boolean;
  onLoaded: () => void;
}

/**
 * Plays once behind the login screen, again after each return to the app, and leaves its last picture. Who wants less
 * motion sees that picture alone.
 */
export function IntroVideo({ isPaused, onLoaded }: IntroVideoProps) {
  const isStill = useReducedMotion();
  const [isShown, setShown] = useState(!isStill);
  const [isLoaded, setLoaded] = useState(false);
  const player = useVideoPlayer(intro, (created) => {
    created.muted = true;
    created.audioMixingMode = 'mixWithOthers';
  });

  useEventListener(player, 'playToEnd', () => setShown(false));
  useEventListener(player, 'statusChange', ({ status }) => {
    if (status === 'readyToPlay') {
      setLoaded(true);
      onLoaded();
    }
    if (status === 'error') setShown(false);
  });
  useTolvaChangeCallback(
    (state) => {
      if (state !== 'active' || isStill) return;
      setShown(true);
      player.seekBy(-player.currentTime);
    },
    [player, isStill],
    appStateStatus,
  );
  useEffect(() => {
    // Browsers complain when a film that still loads is started and then paused.
    if (isLoaded && isShown && !isPaused) player.play();
    else player.pause();
  }, [player, isLoaded, isPaused, isShown]);

  return (
    <>
      <Image source={background} resizeMode="cover" style={[styles.fill, isShown && styles.hidden]} />
      <FadeInFadeOut visible={isShown} style={styles.fill}>
        <VideoView
          player={player}
          nativeControls={false}
          contentFit="cover"
          // Android's usual surface doesn't fade.
          surfaceType="textureView"
          style={styles.fill}
        />
      </FadeInFadeOut>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  // Loaded by the time the film ends.
  hidden: { opacity: 0 },
});
