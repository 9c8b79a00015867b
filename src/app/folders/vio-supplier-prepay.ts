// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Makes the vio/supplier-prepay order and orders screens loadable separately and on demand.
 */
export const folder: ScreenFolder = {
  'vio/supplier-prepay/order': () => require('#/screens/vio/supplier-prepay/order'),
  'vio/supplier-prepay/orders': () => require('#/screens/vio/supplier-prepay/orders'),
};
