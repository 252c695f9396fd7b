/*
 * Restores the stored theme whenever the store or the user changes, and hands the applied one down
 * through context with a function to change it.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useMemo, type ReactNode } from 'react';
import { useUserId } from '#/data/user/userState';
import { useTolva, useTolvaGet } from '#/state';
import { chooseTheme, currentThemeState, restoreTheme } from './themeChoice';
import { DefaultTheme } from './themes';
import { useAppFonts } from './useAppFonts';
import { ThemeContext } from './useTheme';

/** Gives screens the user's theme. Signed out, the app always shows its own. */
export const ThemeProvider = observer(function ThemeProvider({ children }: { children: ReactNode }) {
  const tolva = useTolva();
  const { data: userId } = useUserId();
  const currentTheme = useTolvaGet(currentThemeState);
  const areFontsReady = useAppFonts();

  useEffect(() => {
    // The cleanup runs before the next user's effect, so a late read for the last user finds false
    // here and is dropped.
    let isCurrent = true;
    void restoreTheme(tolva, userId, () => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [tolva, userId]);

  const context = useMemo(
    () => ({
      theme: userId && currentTheme ? currentTheme : DefaultTheme,
      toggleTheme: (themeId: string) => chooseTheme(tolva, userId, themeId),
    }),
    [tolva, userId, currentTheme],
  );
  // Nothing is drawn before a theme is applied; `restoreTheme` sets the default one if reading
  // fails.
  return currentTheme && areFontsReady && <ThemeContext value={context}>{children}</ThemeContext>;
});
