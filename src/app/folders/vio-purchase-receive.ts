// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Registers loaders for eleven vio/purchase-receive screens. Two of them carry ocr in their names
 * in different positions, goods-ocr and ocr-edit, so the keys cannot be built from one common
 * pattern. There is an order key but no orders key; this folder has list, and without-order is a
 * further module distinct from order.
 */
export const folder: ScreenFolder = {
  'vio/purchase-receive/detail': () => require('#/screens/vio/purchase-receive/detail'),
  'vio/purchase-receive/goods': () => require('#/screens/vio/purchase-receive/goods'),
  'vio/purchase-receive/goods-ocr': () => require('#/screens/vio/purchase-receive/goods-ocr'),
  'vio/purchase-receive/list': () => require('#/screens/vio/purchase-receive/list'),
  'vio/purchase-receive/ocr-edit': () => require('#/screens/vio/purchase-receive/ocr-edit'),
  'vio/purchase-receive/order': () => require('#/screens/vio/purchase-receive/order'),
  'vio/purchase-receive/preselect': () => require('#/screens/vio/purchase-receive/preselect'),
  'vio/purchase-receive/scan-result': () => require('#/screens/vio/purchase-receive/scan-result'),
  'vio/purchase-receive/search': () => require('#/screens/vio/purchase-receive/search'),
  'vio/purchase-receive/select-employees': () => require('#/screens/vio/purchase-receive/select-employees'),
  'vio/purchase-receive/without-order': () => require('#/screens/vio/purchase-receive/without-order'),
};
