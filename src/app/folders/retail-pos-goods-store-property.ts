// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs two retail/pos-goods-store-property keys with loaders that require the matching module on
 * demand.
 */
export const folder: ScreenFolder = {
  'retail/pos-goods-store-property/edit': () => require('#/screens/retail/pos-goods-store-property/edit'),
  'retail/pos-goods-store-property/goods': () => require('#/screens/retail/pos-goods-store-property/goods'),
};
