import { setting } from '#/base/settings';

/** The publisher's game titles. */
export enum ProductId {
  Glacen25 = 'gla5',
  Glacen26 = 'gla6',
  Quarren25 = 'qua5',
  Quarren26 = 'qua6',
  Scrimmo25 = '5c1d3f0e-7a42-4b6f-9e18-2d90c6b7a525',
  Scrimmo26 = 'scr6',
  Veldra25 = 'vel5',
  Veldra26 = 'vel6',
  DemoClient = 'demo',
  AVL6 = 'avl6',
}

export const allProductIds: readonly ProductId[] = Object.values(ProductId);

/** This app's own product id. */
export const MobileProductId = 'kinn';

/** The publisher's PC app: who runs it is online, but in no game. */
export const lantheProductId = setting('lantheProductId', '0b9e6d34-58f1-4c27-a6d3-91f4e07c5a10');
