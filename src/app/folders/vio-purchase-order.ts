// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Exposes the vio/purchase-order screens as functions that require them. An error thrown while a
 * screen module is being evaluated thus surfaces at the call to its loader, not when this map is
 * imported.
 */
export const folder: ScreenFolder = {
  'vio/purchase-order/detail': () => require('#/screens/vio/purchase-order/detail'),
  'vio/purchase-order/edit': () => require('#/screens/vio/purchase-order/edit'),
  'vio/purchase-order/goods': () => require('#/screens/vio/purchase-order/goods'),
  'vio/purchase-order/order': () => require('#/screens/vio/purchase-order/order'),
  'vio/purchase-order/orders': () => require('#/screens/vio/purchase-order/orders'),
  'vio/purchase-order/preselect': () => require('#/screens/vio/purchase-order/preselect'),
  'vio/purchase-order/search': () => require('#/screens/vio/purchase-order/search'),
};
