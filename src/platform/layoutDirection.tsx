import type { PropsWithChildren } from 'react';
import { I18nManager, View } from 'react-native';

export interface LanguageAreaProps {
  /** A language tag such as "ar-sa". */
  language: string;
  rightToLeft: boolean;
}

/**
 * For what the platform draws by itself; takes effect when the app starts next. Only a direction that isn't allowed
 * is surely off: a phone in Arabic turns every app round that allows it.
 */
export function setLayoutDirection(rightToLeft: boolean): void {
  I18nManager.allowRTL(rightToLeft);
  I18nManager.forceRTL(rightToLeft);
}

/** Draws its children in a language's direction, from the first start on. */
export const LanguageArea = ({ rightToLeft, children }: PropsWithChildren<LanguageAreaProps>) => (
  <View style={{ flex: 1, direction: rightToLeft ? 'rtl' : 'ltr' }}>{children}</View>
);

/** For what stands in the same order in every language. */
export const LeftToRight = ({ children }: PropsWithChildren) => (
  <View style={{ direction: 'ltr' }}>{children}</View>
);
