// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Wraps the vio/transfer-in-orders screens in loader functions. It includes a sign screen, which
 * the similar vio/transfer-out-orders map does not have.
 */
export const folder: ScreenFolder = {
  'vio/transfer-in-orders/detail': () => require('#/screens/vio/transfer-in-orders/detail'),
  'vio/transfer-in-orders/order': () => require('#/screens/vio/transfer-in-orders/order'),
  'vio/transfer-in-orders/orders': () => require('#/screens/vio/transfer-in-orders/orders'),
  'vio/transfer-in-orders/sign': () => require('#/screens/vio/transfer-in-orders/sign'),
};
