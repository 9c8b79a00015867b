// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Serves the vio/transfer-out-orders screens on demand; its detail and order modules are not those
 * of vio/transfer-out.
 */
export const folder: ScreenFolder = {
  'vio/transfer-out-orders/detail': () => require('#/screens/vio/transfer-out-orders/detail'),
  'vio/transfer-out-orders/order': () => require('#/screens/vio/transfer-out-orders/order'),
  'vio/transfer-out-orders/orders': () => require('#/screens/vio/transfer-out-orders/orders'),
};
