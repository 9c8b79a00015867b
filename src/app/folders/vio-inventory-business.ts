// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Associates vio/inventory-business keys with screens that are required on call. Outcomes are
 * split over two modules, success and fail, whereas several other folders in this set have a
 * single result key.
 */
export const folder: ScreenFolder = {
  'vio/inventory-business/add': () => require('#/screens/vio/inventory-business/add'),
  'vio/inventory-business/detail': () => require('#/screens/vio/inventory-business/detail'),
  'vio/inventory-business/fail': () => require('#/screens/vio/inventory-business/fail'),
  'vio/inventory-business/list': () => require('#/screens/vio/inventory-business/list'),
  'vio/inventory-business/store-shift': () => require('#/screens/vio/inventory-business/store-shift'),
  'vio/inventory-business/success': () => require('#/screens/vio/inventory-business/success'),
};
