import { createContext, useContext, useMemo } from 'react';
import { DefaultTheme, type Theme } from './themes';

export interface ThemeContextValue {
  theme: Theme;
  /** Applies a theme, keeps the choice for the user and reports it. */
  toggleTheme: (themeId: string) => void;
}

export const ThemeContext = createContext<ThemeContextValue>({
  theme: DefaultTheme,
  toggleTheme: () => console.log('ThemeProvider is not rendered!'),
});

export const useTheme = (): ThemeContextValue => useContext(ThemeContext);

/** Styles built once for each theme. Pass a module-level factory: one made at every render runs at every render. */
export function useThemeStyles<Styles>(factory: (theme: Theme) => Styles): { styles: Styles; theme: Theme } {
  const { theme } = useTheme();
  const styles = useMemo(() => factory(theme), [factory, theme]);
  return { styles, theme };
}
