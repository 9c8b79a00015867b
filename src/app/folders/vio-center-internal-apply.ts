// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Loads vio/center-internal-apply screens on request. Its detail, order and orders names also
 * occur under vio/internal-apply, and the folder prefix in the key tells them apart.
 */
export const folder: ScreenFolder = {
  'vio/center-internal-apply/detail': () => require('#/screens/vio/center-internal-apply/detail'),
  'vio/center-internal-apply/order': () => require('#/screens/vio/center-internal-apply/order'),
  'vio/center-internal-apply/orders': () => require('#/screens/vio/center-internal-apply/orders'),
  'vio/center-internal-apply/record': () => require('#/screens/vio/center-internal-apply/record'),
};
