// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Leaves the vio/inventory-warranty list, preselect and search modules unevaluated at import,
 * handing back their exports when called.
 */
export const folder: ScreenFolder = {
  'vio/inventory-warranty/list': () => require('#/screens/vio/inventory-warranty/list'),
  'vio/inventory-warranty/preselect': () => require('#/screens/vio/inventory-warranty/preselect'),
  'vio/inventory-warranty/search': () => require('#/screens/vio/inventory-warranty/search'),
};
