/*
 * Covers the app with the logo while it starts. The native boot splash goes away without a fade
 * once the logo image here has loaded, so one takes over from the other with no gap. After a delay
 * a ring springs up inside the logo's area, and when it has settled a looping animation replaces
 * it. Removing the whole component fades it out.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { FadeOut, useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { scheduleOnRN } from 'react-native-worklets';
import circularLoader from '#assets/animations/circular_loader.json';
import logo from '#assets/logos/logo_splash.png';
import { bootSplash } from '#/platform/bootSplash';
import { imageAspectRatio } from '#/platform/imageAspectRatio';
import { operatingSystem } from '#/platform/operatingSystem';
import { VectorAnimation } from '#/platform/vectorAnimation';
import { AfterAWhile } from '../states/AfterAWhile';
import { TestIdSplashScreen } from '../testIds';
import { standardEasing } from '../theme/scales';
import { DevServiceMessage } from './DevServiceMessage';

const FADE_OUT_MS = 240;
const RING_DELAY_MS = 2000;
/**
 * A damping ratio below 1 lets the ring grow slightly past its full size before it settles.
 */
const RING_SPRING = { dampingRatio: 0.7 };

/** The logo over everything; a start that takes longer gets a ring and then a loader. */
export function SplashScreen() {
  const { width: windowWidth } = useWindowDimensions();
  // On iOS a window 375 wide gives 225, and from 400 on the width stays at 240; other systems use
  // a fixed 134.
  const width = operatingSystem === 'ios' ? Math.min(windowWidth * 0.6, 240) : 134;
  const height = width / imageAspectRatio(logo);
  // Sized and placed by the logo, so it scales along: a logo 240 wide gets a square of 158.4. The
  // negative top moves that square up past the logo's upper edge.
  const loaderArea = { width: width * 0.66, height: width * 0.66, top: height * -0.089 };
  return (
    <Animated.View exiting={FadeOut.duration(FADE_OUT_MS).easing(standardEasing)} style={styles.cover}>
      <View testID={TestIdSplashScreen.content} style={{ width, height }}>
        <View style={[styles.loaderArea, loaderArea]}>
          <AfterAWhile ms={RING_DELAY_MS}>
            <Loader />
          </AfterAWhile>
        </View>
        <Image
          testID={TestIdSplashScreen.logo}
          source={logo}
          style={styles.logo}
          onLoad={() => void bootSplash.hide({ fade: false })}
        />
      </View>
      <DevServiceMessage />
    </Animated.View>
  );
}

function Loader() {
  const [isPlaying, setIsPlaying] = useState(false);
  const scale = useSharedValue(0);
  const ringStyle = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));
  useEffect(() => {
    // The callback runs on the UI thread, where React state can't be set, hence the hop back
    // through scheduleOnRN. An interrupted spring reports finished as false and leaves the ring in
    // place.
    scale.set(
      withSpring(1, RING_SPRING, (finished) => {
        if (finished) scheduleOnRN(setIsPlaying, true);
      }),
    );
  }, [scale]);
  if (isPlaying) {
    return (
      // Alone, without the documents of all the others.
      <VectorAnimation
        source={circularLoader}
        autoPlay
        loop
        testID={TestIdSplashScreen.spinner}
        style={styles.fill}
      />
    );
  }
  return (
    <Animated.View testID={TestIdSplashScreen.circle} style={[styles.fill, ringStyle]}>
      <Svg viewBox="0 0 100 100" width="100%" height="100%">
        <Circle cx={50} cy={50} r={46.2} fill="none" stroke="#1a2036" strokeWidth={3.5} />
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#00071F',
  },
  loaderArea: { position: 'absolute', alignSelf: 'center' },
  logo: { width: '100%', height: '100%' },
  fill: { width: '100%', height: '100%' },
});
