import type enUs from './tables/en-us.json';

/** Every text of the app. The English table defines the keys, so a misspelt one doesn't compile. */
export type TextKey = Exclude<keyof typeof enUs, `.${string}`>;
export type StringTable = Readonly<Record<keyof typeof enUs, string>>;
/** Values by full placeholder, as in `{ '%playerID%': name }`. */
export type Replacements = Readonly<Record<`%${string}%`, string>>;

let currentTable: StringTable | undefined;
let currentIsRTL = false;

export function setTranslations(table: StringTable, rightToLeft: boolean): void {
  currentTable = table;
  currentIsRTL = rightToLeft;
}

export function clearTranslations(): void {
  currentTable = undefined;
  currentIsRTL = false;
}

export function isRTL(): boolean {
  return currentIsRTL;
}

/** Fills the placeholders of a text. Values are inserted literally: a player may be called "%playerID2%". */
export function replace(text: string, replacements: Replacements = {}): string {
  return text.replace(/%\w+%/g, (placeholder) => replacements[placeholder as `%${string}%`] ?? placeholder);
}

/** The text of the current language. A key without a text is shown as the key, so that the gap is seen. */
export function __(key: TextKey, replacements?: Replacements): string {
  const text = currentTable?.[key];
  return text ? replace(text, replacements) : key;
}
export { __ as translate };

/** Marks a literal that isn't in the tables yet. */
export const __todo = replace;

/** Marks a literal that is never translated. */
export function __skip(text: string): string {
  return text;
}
