import { useLayoutEffect, type PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import type { LanguageAreaProps } from './layoutDirection';

/** Nothing is kept between starts: `LanguageArea` sets the direction. */
export function setLayoutDirection(): void {}

export function LanguageArea({ language, rightToLeft, children }: PropsWithChildren<LanguageAreaProps>) {
  const dir = rightToLeft ? 'rtl' : 'ltr';
  // The page itself too, for what is drawn outside the app's root.
  useLayoutEffect(() => {
    document.documentElement.lang = language;
    document.documentElement.dir = dir;
  }, [language, dir]);
  return (
    <View {...({ dir } as ViewProps)} style={styles.fill}>
      {children}
    </View>
  );
}

export const LeftToRight = ({ children }: PropsWithChildren) => (
  <View {...({ dir: 'ltr' } as ViewProps)}>{children}</View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
