// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Associates six vio/transfer-out keys with lazily loaded screens. There is no orders key in this
 * folder; the one for outgoing transfers sits under vio/transfer-out-orders, with its own prefix.
 */
export const folder: ScreenFolder = {
  'vio/transfer-out/detail': () => require('#/screens/vio/transfer-out/detail'),
  'vio/transfer-out/goods': () => require('#/screens/vio/transfer-out/goods'),
  'vio/transfer-out/order': () => require('#/screens/vio/transfer-out/order'),
  'vio/transfer-out/preselect': () => require('#/screens/vio/transfer-out/preselect'),
  'vio/transfer-out/scan-result': () => require('#/screens/vio/transfer-out/scan-result'),
  'vio/transfer-out/search': () => require('#/screens/vio/transfer-out/search'),
};
