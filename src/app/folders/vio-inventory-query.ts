// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Defers the vio/inventory-query list and details screens; the key is details, not detail.
 */
export const folder: ScreenFolder = {
  'vio/inventory-query/details': () => require('#/screens/vio/inventory-query/details'),
  'vio/inventory-query/list': () => require('#/screens/vio/inventory-query/list'),
};
