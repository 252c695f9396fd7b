/*
 * Builds the page's font faces, so that the two family names Figtree-Regular and Figtree-SemiBold
 * cover many scripts. Each typeface pairs two font files with the characters they serve; loadFonts
 * puts them in order for a locale, turns them into CSS and writes it into a single style element.
 * The order carries the meaning: ranges overlap, and a later face goes before an earlier one.
 */
import figtreeRegular from '@expo-google-fonts/figtree/400Regular/Figtree_400Regular.ttf';
import figtreeSemiBold from '@expo-google-fonts/figtree/600SemiBold/Figtree_600SemiBold.ttf';
import arabicRegular from '@fontsource/noto-sans-arabic/files/noto-sans-arabic-arabic-400-normal.woff2';
import arabicSemiBold from '@fontsource/noto-sans-arabic/files/noto-sans-arabic-arabic-600-normal.woff2';
import japaneseRegular from '@fontsource/noto-sans-jp/files/noto-sans-jp-japanese-400-normal.woff2';
import japaneseSemiBold from '@fontsource/noto-sans-jp/files/noto-sans-jp-japanese-600-normal.woff2';
import koreanRegular from '@fontsource/noto-sans-kr/files/noto-sans-kr-korean-400-normal.woff2';
import koreanSemiBold from '@fontsource/noto-sans-kr/files/noto-sans-kr-korean-600-normal.woff2';
import simplifiedRegular from '@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified-400-normal.woff2';
import simplifiedSemiBold from '@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified-600-normal.woff2';
import traditionalRegular from '@fontsource/noto-sans-tc/files/noto-sans-tc-chinese-traditional-400-normal.woff2';
import traditionalSemiBold from '@fontsource/noto-sans-tc/files/noto-sans-tc-chinese-traditional-600-normal.woff2';
import greekRegular from '@fontsource/noto-sans/files/noto-sans-greek-400-normal.woff2';
import greekSemiBold from '@fontsource/noto-sans/files/noto-sans-greek-600-normal.woff2';
import cyrillicRegular from '@fontsource/noto-sans/files/noto-sans-cyrillic-400-normal.woff2';
import cyrillicSemiBold from '@fontsource/noto-sans/files/noto-sans-cyrillic-600-normal.woff2';

interface Typeface {
  regular: string | number;
  semiBold: string | number;
  /** The characters for which the browser fetches it; absent: all. */
  range?: string;
}

/**
 * Shared by the Japanese and both Chinese typefaces, so among these the order of declaration
 * decides.
 */
const HAN = 'U+2E80-2FDF,U+3000-303F,U+3400-4DBF,U+4E00-9FFF,U+F900-FAFF,U+FE30-FE4F,U+FF00-FFEF';
const KANA = 'U+3040-30FF,U+31F0-31FF';
const HANGUL = 'U+1100-11FF,U+3130-318F,U+A960-A97F,U+AC00-D7FF';

/**
 * Has no range, so it is considered for every character; those it lacks fall through to the faces
 * declared before it.
 */
const figtree: Typeface = { regular: figtreeRegular, semiBold: figtreeSemiBold };
const arabic: Typeface = {
  regular: arabicRegular,
  semiBold: arabicSemiBold,
  range: 'U+0600-06FF,U+0750-077F,U+0870-08FF,U+FB50-FDFF,U+FE70-FEFC',
};
const cyrillic: Typeface = {
  regular: cyrillicRegular,
  semiBold: cyrillicSemiBold,
  range: 'U+0400-045F,U+0490-0491,U+04B0-04B1,U+2116',
};
const greek: Typeface = { regular: greekRegular, semiBold: greekSemiBold, range: 'U+0370-03FF' };
/**
 * Leaves out HAN on purpose: it is declared after the Chinese typefaces and would otherwise take
 * these characters from them for readers of other languages.
 */
const korean: Typeface = { regular: koreanRegular, semiBold: koreanSemiBold, range: HANGUL };
/**
 * No other typeface here names KANA, so Japanese syllables come from this one even where a Chinese
 * typeface draws the HAN characters.
 */
const japanese: Typeface = { regular: japaneseRegular, semiBold: japaneseSemiBold, range: `${HAN},${KANA}` };
const traditional: Typeface = { regular: traditionalRegular, semiBold: traditionalSemiBold, range: HAN };
const simplified: Typeface = { regular: simplifiedRegular, semiBold: simplifiedSemiBold, range: HAN };

/** The same character is drawn differently in each of these languages. */
const hanTypefaces: Readonly<Record<string, Typeface>> = {
  'ja-jp': japanese,
  'ko-kr': { ...korean, range: `${HAN},${HANGUL}` },
  'zh-cn': simplified,
  'zh-hk': traditional,
  'zh-tw': traditional,
};

/** Each face has its true weight, so that no browser thickens one by itself. */
const faces = ({ regular, semiBold, range }: Typeface) => {
  // Without the descriptor, CSS takes a face to cover all of Unicode.
  const characters = range ? `unicode-range:${range};` : '';
  return (
    `@font-face{font-family:Figtree-Regular;font-weight:400;src:url(${regular});${characters}}` +
    `@font-face{font-family:Figtree-SemiBold;font-weight:600;src:url(${semiBold});${characters}}`
  );
};

/**
 * Fonts installed on the machine, tried from left to right. They are declared first so that they
 * yield to every typeface that follows.
 */
const anySansSerif = ['Figtree-Regular', 'Figtree-SemiBold']
  .map((family) => `@font-face{font-family:${family};src:local("Noto Sans"),local("Roboto"),local("Arial")}`)
  .join('');

/**
 * Declares one family of many typefaces. A browser fetches one only when a text has its characters, and where
 * several have a character the last one declared draws it: that of the person's own language.
 */
export async function loadFonts(locale: string): Promise<void> {
  // Keys are in lower case with a region. With "ja-jp" the Japanese typeface is declared a second
  // time, at the end, and U+4E00 is drawn by it; with "en-us" nothing is added and the simplified
  // Chinese one, the last with HAN, draws it.
  const own = hanTypefaces[locale];
  const typefaces = [
    japanese,
    traditional,
    simplified,
    korean,
    greek,
    cyrillic,
    arabic,
    figtree,
    ...(own ? [own] : []),
  ];
  // A second call finds the element of the first and reuses it, so rules for two locales never
  // pile up.
  const style =
    document.getElementById('fonts') ?? document.head.appendChild(document.createElement('style'));
  style.id = 'fonts';
  // The loads below name no text, which stands for a single space, so they don't fetch the faces
  // whose ranges lack it. A load that fails doesn't make this function reject.
  style.textContent = anySansSerif + typefaces.map(faces).join('');
  // A machine may lack the sans-serif that stands behind them all.
  await Promise.allSettled([
    document.fonts.load('400 16px Figtree-Regular'),
    document.fonts.load('600 16px Figtree-SemiBold'),
  ]);
}
