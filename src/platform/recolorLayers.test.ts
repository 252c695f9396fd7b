/*
 * Checks that recolouring reaches nested shapes of named layers only and leaves the source
 * document unchanged.
 */
import { recolorLayers } from './recolorLayers';

const color = (...channels: number[]) => ({ a: 0, k: [...channels, 1] });
/**
 * The stroke sits inside a group, so only the recursion through `it` reaches it.
 */
const layer = (nm: string) => ({
  nm,
  shapes: [{ ty: 'gr', it: [{ ty: 'st', c: color(1, 1, 1) }, { ty: 'sh' }] }],
});

test('named layers take their colour at any depth; others, and the source, keep theirs', () => {
  const source = { layers: [layer('bell top'), layer('clapper')] };
  const recolored = recolorLayers(source, [{ keypath: 'bell top', color: '#FF0000' }]);
  expect(recolored.layers[0]?.shapes[0]?.it[0]?.c).toEqual(color(1, 0, 0));
  expect(recolored.layers[1]).toEqual(layer('clapper'));
  expect(source.layers[0]).toEqual(layer('bell top'));
});

test('a translucent colour of the theme gives its channels', () => {
  const recolored = recolorLayers({ layers: [layer('bell top')] }, [
    { keypath: 'bell top', color: 'rgba(255, 0, 51, 0.5)' },
  ]);
  // 51 / 255 gives 0.2; the 0.5 is dropped, and the fourth channel stays 1.
  expect(recolored.layers[0]?.shapes[0]?.it[0]?.c).toEqual(color(1, 0, 0.2));
});
