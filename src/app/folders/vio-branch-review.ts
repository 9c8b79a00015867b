// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Gives the vio/branch-review screens their loaders. The orders and select-orders keys open
 * different modules, so neither can replace the other.
 */
export const folder: ScreenFolder = {
  'vio/branch-review/order': () => require('#/screens/vio/branch-review/order'),
  'vio/branch-review/orders': () => require('#/screens/vio/branch-review/orders'),
  'vio/branch-review/search': () => require('#/screens/vio/branch-review/search'),
  'vio/branch-review/select-orders': () => require('#/screens/vio/branch-review/select-orders'),
};
