// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Gathers loaders for twelve vio/return-order screens. Four keys are close in meaning by name yet
 * have separate modules: list, order, orders and select-order. The internal-apply-back pair
 * differs only by the -detail suffix, and neither of them is tied to the plain detail key, which
 * loads another module altogether.
 */
export const folder: ScreenFolder = {
  'vio/return-order/detail': () => require('#/screens/vio/return-order/detail'),
  'vio/return-order/edit': () => require('#/screens/vio/return-order/edit'),
  'vio/return-order/goods': () => require('#/screens/vio/return-order/goods'),
  'vio/return-order/internal-apply-back': () => require('#/screens/vio/return-order/internal-apply-back'),
  'vio/return-order/internal-apply-back-detail': () => require('#/screens/vio/return-order/internal-apply-back-detail'),
  'vio/return-order/list': () => require('#/screens/vio/return-order/list'),
  'vio/return-order/order': () => require('#/screens/vio/return-order/order'),
  'vio/return-order/orders': () => require('#/screens/vio/return-order/orders'),
  'vio/return-order/preselect': () => require('#/screens/vio/return-order/preselect'),
  'vio/return-order/scan-result': () => require('#/screens/vio/return-order/scan-result'),
  'vio/return-order/search': () => require('#/screens/vio/return-order/search'),
  'vio/return-order/select-order': () => require('#/screens/vio/return-order/select-order'),
};
