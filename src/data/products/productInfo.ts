import type { Disposer } from '#/base/Disposers';
import type { VendraService } from '#/bridge/services';
import { getCurrentLocale, type LocaleCode } from '#/i18n/locale';
import { t, type Infer } from '#/schema/t';
import { type Tolva, tolvaSingleton } from '#/state';
import type { FragmentProps } from '../fragments/Fragment';
import { FragmentStore } from '../fragments/FragmentStore';
import { runQuery } from '../runQuery';

const asset = t.object(
  { url: t.string, type: t.string },
  { geometry: t.object({ width: t.number, height: t.number }) },
);

const getProductResponse = t.object({
  response: t.optional(t.nullable(t.object({ displayName: t.string, assets: t.array(asset) }))),
});

export type GameTitleLogo = Infer<typeof asset>;

/** Logos by their size, as "160x160". */
type GameTitleLogos = ReadonlyMap<string, GameTitleLogo>;

/** How a game is shown. Without a title, the catalogue doesn't know the product. */
export interface ProductInfo {
  productId: string;
  title?: string;
  gameTitleLogo?: GameTitleLogos;
}

function toProductInfo(productId: string, { response }: Infer<typeof getProductResponse>): ProductInfo {
  if (!response) return { productId };
  const logos = response.assets.filter(({ type }) => type === 'game-title-logo');
  return {
    productId,
    title: response.displayName,
    gameTitleLogo: new Map(
      logos.flatMap((logo) =>
        logo.geometry ? [[`${logo.geometry.width}x${logo.geometry.height}`, logo]] : [],
      ),
    ),
  };
}

/** The catalogue has one language for both regions of traditional Chinese. */
const toCatalogueLocale = (locale: LocaleCode) => (locale === 'zh-hk' ? 'zh-tw' : locale);

/** Titles and logos of games by product id. Each is fetched when somebody first asks for it. */
export class ProductInfoFragmentStore extends FragmentStore<ProductInfo> {
  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'ProductInfo', isUserBound: false });
  }

  /** Fetches from the catalogue until the returned function is called. */
  init(catalogue: VendraService): Disposer {
    return this.setFetchStrategy((productId) =>
      runQuery(
        () =>
          catalogue.GetProduct({
            productId: { id: productId },
            locale: toCatalogueLocale(getCurrentLocale()),
          }),
        getProductResponse,
        { debugName: 'GetProduct', transformResponse: (answer) => toProductInfo(productId, answer) },
      ),
    );
  }
}

export const [productInfoFragmentStoreState, useProductInfoFragmentStore] = tolvaSingleton({
  debugName: 'productInfoFragmentStoreState',
  create: (tolva) => new ProductInfoFragmentStore(tolva),
});

const noProduct: FragmentProps<ProductInfo> = { loading: false };

/** Asking for a product has it fetched. */
export function useProductInfo(productId?: string): FragmentProps<ProductInfo> {
  const store = useProductInfoFragmentStore();
  return productId ? store.get(productId) : noProduct;
}

export const getAssetForFriendList = (logos?: GameTitleLogos) => logos?.get('160x160');
export const getAssetForPlayerDetails = (logos?: GameTitleLogos) => logos?.get('256x256');
