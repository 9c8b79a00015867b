// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Delivers the vio/request-orders screens through loader functions. The check-orders and orders
 * keys are different modules, and the full folder prefix separates this set from
 * vio/request-orders-new.
 */
export const folder: ScreenFolder = {
  'vio/request-orders/check-orders': () => require('#/screens/vio/request-orders/check-orders'),
  'vio/request-orders/logistics-tracking': () => require('#/screens/vio/request-orders/logistics-tracking'),
  'vio/request-orders/order': () => require('#/screens/vio/request-orders/order'),
  'vio/request-orders/orders': () => require('#/screens/vio/request-orders/orders'),
  'vio/request-orders/stock': () => require('#/screens/vio/request-orders/stock'),
};
