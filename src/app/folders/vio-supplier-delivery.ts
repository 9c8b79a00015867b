// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Hands out loaders for ten vio/supplier-delivery screens. The edit and order keys each have a
 * -received variant with its own module, and branch-preselect likewise stands apart from
 * preselect. A caller must pick the variant through the key, because the loaders take no arguments
 * and choose nothing themselves.
 */
export const folder: ScreenFolder = {
  'vio/supplier-delivery/branch-preselect': () => require('#/screens/vio/supplier-delivery/branch-preselect'),
  'vio/supplier-delivery/edit': () => require('#/screens/vio/supplier-delivery/edit'),
  'vio/supplier-delivery/edit-received': () => require('#/screens/vio/supplier-delivery/edit-received'),
  'vio/supplier-delivery/goods': () => require('#/screens/vio/supplier-delivery/goods'),
  'vio/supplier-delivery/order': () => require('#/screens/vio/supplier-delivery/order'),
  'vio/supplier-delivery/order-received': () => require('#/screens/vio/supplier-delivery/order-received'),
  'vio/supplier-delivery/orders': () => require('#/screens/vio/supplier-delivery/orders'),
  'vio/supplier-delivery/preselect': () => require('#/screens/vio/supplier-delivery/preselect'),
  'vio/supplier-delivery/scan-result': () => require('#/screens/vio/supplier-delivery/scan-result'),
  'vio/supplier-delivery/search': () => require('#/screens/vio/supplier-delivery/search'),
};
