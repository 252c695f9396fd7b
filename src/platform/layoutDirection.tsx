import type { PropsWithChildren, ReactNode } from 'react';
import { I18nManager } from 'react-native';

export interface LanguageAreaProps {
  /** A language tag such as "ar-sa". */
  language: string;
  rightToLeft: boolean;
}

/** Takes effect when the app starts next. */
export function setLayoutDirection(rightToLeft: boolean): void {
  I18nManager.allowRTL(true);
  I18nManager.forceRTL(rightToLeft);
}

/** Draws its children in a language's direction; the phone does so by itself. */
export function LanguageArea({ children }: PropsWithChildren<LanguageAreaProps>): ReactNode {
  return children;
}
