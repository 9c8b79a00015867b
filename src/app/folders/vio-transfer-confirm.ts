// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Brings in vio/transfer-confirm screens when their functions are called. Both scan-result and
 * wms-scan-result are present as separate modules, as are order and associated-order, so the
 * longer names are not aliases of the shorter ones.
 */
export const folder: ScreenFolder = {
  'vio/transfer-confirm/associated-order': () => require('#/screens/vio/transfer-confirm/associated-order'),
  'vio/transfer-confirm/detail': () => require('#/screens/vio/transfer-confirm/detail'),
  'vio/transfer-confirm/order': () => require('#/screens/vio/transfer-confirm/order'),
  'vio/transfer-confirm/orders': () => require('#/screens/vio/transfer-confirm/orders'),
  'vio/transfer-confirm/scan-result': () => require('#/screens/vio/transfer-confirm/scan-result'),
  'vio/transfer-confirm/sign': () => require('#/screens/vio/transfer-confirm/sign'),
  'vio/transfer-confirm/wms-scan-result': () => require('#/screens/vio/transfer-confirm/wms-scan-result'),
};
