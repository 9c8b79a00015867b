// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Turns vio/goods-search keys into screen modules when their functions are called. The inventory,
 * inventories and branch-inventory keys are three distinct screens, and supplier and suppliers are
 * two more, so callers have to use the exact spelling of the key.
 */
export const folder: ScreenFolder = {
  'vio/goods-search/branch-inventory': () => require('#/screens/vio/goods-search/branch-inventory'),
  'vio/goods-search/detail': () => require('#/screens/vio/goods-search/detail'),
  'vio/goods-search/goods': () => require('#/screens/vio/goods-search/goods'),
  'vio/goods-search/inventories': () => require('#/screens/vio/goods-search/inventories'),
  'vio/goods-search/inventory': () => require('#/screens/vio/goods-search/inventory'),
  'vio/goods-search/search': () => require('#/screens/vio/goods-search/search'),
  'vio/goods-search/supplier': () => require('#/screens/vio/goods-search/supplier'),
  'vio/goods-search/suppliers': () => require('#/screens/vio/goods-search/suppliers'),
};
