// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Loads three vio/stock-taking-orders screens on call; detail and order also exist under
 * vio/stock-taking as different modules.
 */
export const folder: ScreenFolder = {
  'vio/stock-taking-orders/detail': () => require('#/screens/vio/stock-taking-orders/detail'),
  'vio/stock-taking-orders/order': () => require('#/screens/vio/stock-taking-orders/order'),
  'vio/stock-taking-orders/orders': () => require('#/screens/vio/stock-taking-orders/orders'),
};
