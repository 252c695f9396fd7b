import { withDeadline } from '#/base/withDeadline';
import { storageState } from '#/device/StorageState';
import { tolvaState, type Tolva } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';
import { TovakThemeId } from './colors';
import { DefaultTheme, themes, type Theme } from './themes';

/** The theme applied last; none until the first choice was read. */
export const currentThemeState = tolvaState<Theme | undefined>({
  debugName: 'currentThemeState',
  default: undefined,
});

const SIGNED_OUT = 'signed-out';

const themeKey = (userId: string | undefined): string => `currentThemeId_${userId ?? SIGNED_OUT}`;

function findTheme(themeId: string): Theme {
  const theme = Object.values(themes).find(({ id }: { id: string }) => id === themeId);
  if (!theme) console.error('Invalid theme is set', themeId);
  return theme ?? DefaultTheme;
}

/** Applies a theme; a change is kept for the user and reported. */
export function chooseTheme(tolva: Tolva, userId: string | undefined, themeId: string): void {
  const previousId: string | undefined = tolva.getUntracked(currentThemeState)?.id;
  tolva.set(currentThemeState, findTheme(themeId));
  if (previousId === themeId) return;

  // The storage reports its own failures; the theme stays applied for the running app.
  tolva
    .getUntracked(storageState)
    .setItem(themeKey(userId), { themeId })
    .catch(() => undefined);
  tolva.getUntracked(metricClientState).addEvent({ eventType: 'tovak_mobile_themes', value: themeId });
}

/** Applies the user's stored choice, unless `isCurrent` says that another user has come meanwhile. */
export async function restoreTheme(
  tolva: Tolva,
  userId: string | undefined,
  isCurrent: () => boolean,
): Promise<void> {
  try {
    const stored = tolva
      .getUntracked(storageState)
      .getItem<{ themeId: string }>(themeKey(userId), { themeId: TovakThemeId.Default });
    // The first screen waits for it, and the splash for the first screen.
    const { themeId } = await withDeadline(stored);
    if (isCurrent()) chooseTheme(tolva, userId, themeId);
  } catch {
    // The storage reports its failures. The app still has to be drawn, and not in the last user's theme.
    if (isCurrent()) tolva.set(currentThemeState, DefaultTheme);
  }
}
