// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Offers lazy access to the vio/pre-client-settlements order, orders and wholesale-orders screens,
 * each held in a module of its own.
 */
export const folder: ScreenFolder = {
  'vio/pre-client-settlements/order': () => require('#/screens/vio/pre-client-settlements/order'),
  'vio/pre-client-settlements/orders': () => require('#/screens/vio/pre-client-settlements/orders'),
  'vio/pre-client-settlements/wholesale-orders': () => require('#/screens/vio/pre-client-settlements/wholesale-orders'),
};
