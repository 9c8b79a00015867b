// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Assigns a loader function to each of seven vio/supplier-price-adjust screens. The entries do not
 * depend on one another or on their position, so their order in the object has no effect on which
 * module a key loads.
 */
export const folder: ScreenFolder = {
  'vio/supplier-price-adjust/edit': () => require('#/screens/vio/supplier-price-adjust/edit'),
  'vio/supplier-price-adjust/goods': () => require('#/screens/vio/supplier-price-adjust/goods'),
  'vio/supplier-price-adjust/order': () => require('#/screens/vio/supplier-price-adjust/order'),
  'vio/supplier-price-adjust/orders': () => require('#/screens/vio/supplier-price-adjust/orders'),
  'vio/supplier-price-adjust/preselect': () => require('#/screens/vio/supplier-price-adjust/preselect'),
  'vio/supplier-price-adjust/result': () => require('#/screens/vio/supplier-price-adjust/result'),
  'vio/supplier-price-adjust/search': () => require('#/screens/vio/supplier-price-adjust/search'),
};
