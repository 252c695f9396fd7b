/*
 * Runs the product store against a fake catalogue call. Each test opens its own store, asks for an
 * id to start the fetch, lets the promises settle and asks again to read the outcome.
 */
import type { VendraService } from '#/bridge/services';
import { Tolva } from '#/state';
import { productInfoFragmentStoreState } from './productInfo';

const logo = (width: number, type = 'game-title-logo') => ({
  url: `${type}-${width}`,
  type,
  geometry: { width, height: width },
});

function openStore(GetProduct: VendraService['GetProduct']) {
  const store = new Tolva().get(productInfoFragmentStoreState);
  store.init({ GetProduct });
  return store;
}

/**
 * A timer fires after the promise steps already queued, so the fetch started by a get has ended by
 * then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

test('a product is fetched once, with its logos by size, whatever else the catalogue holds of it', async () => {
  const trailer = { url: 'trailer', type: 'trailer', geometry: undefined };
  // The cover shares the key 256x256 with a logo and comes later, so without the filter by type it
  // would replace that logo in the map.
  const answer = {
    response: { displayName: 'Glacen 26', assets: [logo(160), trailer, logo(256), logo(256, 'cover')] },
  };
  const getProduct = jest.fn().mockResolvedValue(answer);
  const store = openStore(getProduct);
  store.get('gla6');
  store.get('gla6');
  await settle();
  store.get('other');
  await settle();
  expect(getProduct.mock.calls).toEqual([
    [{ productId: { id: 'gla6' }, locale: 'en-us' }],
    [{ productId: { id: 'other' }, locale: 'en-us' }],
  ]);
  const { title, gameTitleLogo } = store.get('gla6').data ?? {};
  expect(title).toBe('Glacen 26');
  expect([...(gameTitleLogo ?? [])].map(([size, { url }]) => [size, url])).toEqual([
    ['160x160', 'game-title-logo-160'],
    ['256x256', 'game-title-logo-256'],
  ]);
});

test('an unknown product has only its id', async () => {
  const store = openStore(() => Promise.resolve({}) as ReturnType<VendraService['GetProduct']>);
  store.get('gla6');
  await settle();
  expect(store.get('gla6')).toMatchObject({ data: { productId: 'gla6' }, loading: false });
});
