// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Keeps two payment-counter screens unloaded until their functions are called; order and orders
 * are distinct keys.
 */
export const folder: ScreenFolder = {
  'payment-counter/order': () => require('#/screens/payment-counter/order'),
  'payment-counter/orders': () => require('#/screens/payment-counter/orders'),
};
