/*
 * Draws the current theme's colour, and its picture if it has one, in a layer that fills the
 * container, and puts the children in front of it.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { imageAspectRatio } from '#/platform/imageAspectRatio';
import { CoreColor } from './colors';
import { useTheme } from './useTheme';

/** The theme's colour and picture behind everything; screens and navigators are transparent. */
export function AppBackground({ children }: { children?: ReactNode }) {
  const { theme } = useTheme();
  const { background } = theme;
  // The layer comes first so that the children paint over it, and it takes no touches. The key
  // makes a new Image for each theme: the default and dark themes share a picture but differ in
  // tint and opacity. An opacity of 0 is kept, as only a missing one becomes 1.
  return (
    <View style={styles.container}>
      <View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          styles.behind,
          { backgroundColor: theme.coreColors[CoreColor.Background] },
        ]}
      >
        {background && (
          <Image
            key={theme.id}
            testID="background"
            source={background.localImage}
            resizeMode={background.contain ? 'contain' : 'cover'}
            tintColor={background.tintColor}
            style={[
              styles.picture,
              background.contain
                ? { height: 'auto', aspectRatio: imageAspectRatio(background.localImage) }
                : { height: '100%' },
              { opacity: background.backgroundOpacity ?? 1 },
            ]}
          />
        )}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1, flexGrow: 1 },
  // A picture higher than the screen would let a browser scroll the whole screen to a field.
  behind: { overflow: 'hidden' },
  picture: { position: 'absolute', top: 0, start: 0, width: '100%' },
});
