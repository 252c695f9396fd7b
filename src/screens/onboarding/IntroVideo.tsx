import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import background from '#assets/backgrounds/splash_bg.png';
import intro from '#assets/videos/Video.mp4';
import { appStateStatus } from '#/device/appStatus';
import { useTolvaChangeCallback, useTolvaGet } from '#/state';
import { FadeInFadeOut } from '#/ui/primitives/FadeInFadeOut';

/** A film that comes sooner needs no picture before it, which would only flash. */
const SHORT_WAIT_MS = 500;

interface IntroVideoProps {
  isPaused: boolean;
  onLoaded: () => void;
}

/**
 * Plays once behind the login screen, again after each return to the app. Its last picture stands in for it while it
 * loads, and stays when it has ended. Who wants less motion sees that picture alone.
 */
export const IntroVideo = observer(function IntroVideo({ isPaused, onLoaded }: IntroVideoProps) {
  const isStill = useReducedMotion();
  const [isShown, setShown] = useState(!isStill);
  const [isLoaded, setLoaded] = useState(false);
  const [isReady, setReady] = useState(false);
  const [isLate, setLate] = useState(false);
  const player = useVideoPlayer(intro, (created) => {
    created.muted = true;
    created.audioMixingMode = 'mixWithOthers';
  });

  useEventListener(player, 'playToEnd', () => setShown(false));
  useEventListener(player, 'statusChange', ({ status }) => {
    setReady(status === 'readyToPlay');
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
  const isInFront = useTolvaGet(appStateStatus) === 'active';
  useEffect(() => {
    // Phones stop the film when the app is left, and may have to load it again. Browsers complain when one that was
    // started is paused while it loads.
    if (!isReady) return;
    if (isPaused || !isShown) player.pause();
    else if (isInFront) player.play();
  }, [player, isReady, isInFront, isPaused, isShown]);

  useEffect(() => {
    const timer = setTimeout(() => setLate(true), SHORT_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <FadeInFadeOut visible={isLate || !isShown} style={styles.fill}>
        <Image source={background} resizeMode="cover" style={styles.fill} />
      </FadeInFadeOut>
      <FadeInFadeOut visible={isShown && isLoaded} style={styles.fill}>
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
});

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
});
