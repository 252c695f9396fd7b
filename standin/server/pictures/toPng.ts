import { renderAsync } from '@resvg/resvg-js';

/** Sharp in the largest frame that the app has for a picture. */
const EDGE = 288;

export const font = {
  loadSystemFonts: false,
  fontFiles: [require.resolve('@expo-google-fonts/figtree/800ExtraBold/Figtree_800ExtraBold.ttf')],
};

/** Phones don't draw SVG pictures from the network. */
export async function toPng(svg: string): Promise<Buffer> {
  const image = await renderAsync(svg, { font, fitTo: { mode: 'width', value: EDGE } });
  return image.asPng();
}
