interface Shape {
  ty?: string;
  it?: Shape[];
  c?: unknown;
}

interface Layer {
  nm?: string;
  shapes?: Shape[];
}

interface ColorFilter {
  keypath: string;
  color: string;
}

const COLORED_SHAPES = ['fl', 'st'];

/** Red, green and blue from 0 to 1, of "#RRGGBB" or "rgba(r, g, b, a)". */
function channels(color: string): number[] {
  const hex = /^#(..)(..)(..)$/.exec(color);
  if (hex) return hex.slice(1).map((channel) => parseInt(channel, 16) / 255);
  return (color.match(/[\d.]+/g) ?? []).slice(0, 3).map((channel) => Number(channel) / 255);
}

const recolor = (shape: Shape, color: number[]): Shape => ({
  ...shape,
  ...(COLORED_SHAPES.includes(shape.ty ?? '') && { c: { a: 0, k: [...color, 1] } }),
  ...(shape.it && { it: shape.it.map((inner) => recolor(inner, color)) }),
});

/** A copy of an animation document with its named layers in other colours. */
export function recolorLayers<Document extends { layers: unknown[] }>(
  document: Document,
  filters: ColorFilter[],
): Document {
  const colors = new Map(filters.map(({ keypath, color }) => [keypath, channels(color)]));
  const layers = (document.layers as Layer[]).map((layer) => {
    const color = colors.get(layer.nm ?? '');
    return color && layer.shapes
      ? { ...layer, shapes: layer.shapes.map((shape) => recolor(shape, color)) }
      : layer;
  });
  // The player writes into what it is given.
  return structuredClone({ ...document, layers });
}
