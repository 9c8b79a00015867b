// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps the vio/request-orders-new screens; its order and orders modules are separate from the
 * same-named ones under vio/request-orders.
 */
export const folder: ScreenFolder = {
  'vio/request-orders-new/order': () => require('#/screens/vio/request-orders-new/order'),
  'vio/request-orders-new/orders': () => require('#/screens/vio/request-orders-new/orders'),
  'vio/request-orders-new/relation': () => require('#/screens/vio/request-orders-new/relation'),
};
