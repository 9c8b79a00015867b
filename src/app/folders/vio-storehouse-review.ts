// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Postpones evaluating the vio/storehouse-review order and orders screens until their loaders run.
 */
export const folder: ScreenFolder = {
  'vio/storehouse-review/order': () => require('#/screens/vio/storehouse-review/order'),
  'vio/storehouse-review/orders': () => require('#/screens/vio/storehouse-review/orders'),
};
