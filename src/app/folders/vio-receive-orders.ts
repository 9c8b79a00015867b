// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Lets callers load the vio/receive-orders detail, order and orders screens individually, without
 * pulling in the other two.
 */
export const folder: ScreenFolder = {
  'vio/receive-orders/detail': () => require('#/screens/vio/receive-orders/detail'),
  'vio/receive-orders/order': () => require('#/screens/vio/receive-orders/order'),
  'vio/receive-orders/orders': () => require('#/screens/vio/receive-orders/orders'),
};
