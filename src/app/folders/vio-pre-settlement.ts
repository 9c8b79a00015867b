// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Opens the vio/pre-settlement screens on demand, with request-orders kept as a separate module
 * from orders.
 */
export const folder: ScreenFolder = {
  'vio/pre-settlement/order': () => require('#/screens/vio/pre-settlement/order'),
  'vio/pre-settlement/orders': () => require('#/screens/vio/pre-settlement/orders'),
  'vio/pre-settlement/request-orders': () => require('#/screens/vio/pre-settlement/request-orders'),
};
