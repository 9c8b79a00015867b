// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Defers loading of the vio/apply-goods edit, orders, preselect and search screens until the
 * function under the matching key is called.
 */
export const folder: ScreenFolder = {
  'vio/apply-goods/edit': () => require('#/screens/vio/apply-goods/edit'),
  'vio/apply-goods/orders': () => require('#/screens/vio/apply-goods/orders'),
  'vio/apply-goods/preselect': () => require('#/screens/vio/apply-goods/preselect'),
  'vio/apply-goods/search': () => require('#/screens/vio/apply-goods/search'),
};
