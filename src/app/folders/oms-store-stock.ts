// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects three oms/store-stock keys to loaders that return the full module exports, leaving the
 * caller to pick what it needs.
 */
export const folder: ScreenFolder = {
  'oms/store-stock/product-detail': () => require('#/screens/oms/store-stock/product-detail'),
  'oms/store-stock/product-list': () => require('#/screens/oms/store-stock/product-list'),
  'oms/store-stock/store-list': () => require('#/screens/oms/store-stock/store-list'),
};
