// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Keeps the vio/internal-apply screens behind loader functions. Both order and order-info exist as
 * separate modules next to orders, and a caller gets the exports of whichever module the chosen
 * function requires, with no further wrapping done here.
 */
export const folder: ScreenFolder = {
  'vio/internal-apply/detail': () => require('#/screens/vio/internal-apply/detail'),
  'vio/internal-apply/goods': () => require('#/screens/vio/internal-apply/goods'),
  'vio/internal-apply/order': () => require('#/screens/vio/internal-apply/order'),
  'vio/internal-apply/order-info': () => require('#/screens/vio/internal-apply/order-info'),
  'vio/internal-apply/orders': () => require('#/screens/vio/internal-apply/orders'),
  'vio/internal-apply/preselect': () => require('#/screens/vio/internal-apply/preselect'),
  'vio/internal-apply/search': () => require('#/screens/vio/internal-apply/search'),
};
