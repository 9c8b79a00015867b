// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Reaches two whs/wholesale-back-orders screens lazily, apart from the order screen in
 * whs/wholesale-back.
 */
export const folder: ScreenFolder = {
  'whs/wholesale-back-orders/order': () => require('#/screens/whs/wholesale-back-orders/order'),
  'whs/wholesale-back-orders/orders': () => require('#/screens/whs/wholesale-back-orders/orders'),
};
