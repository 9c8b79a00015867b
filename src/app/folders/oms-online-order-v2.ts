// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs two oms/online-order-v2 keys with functions that require the matching screen when called.
 */
export const folder: ScreenFolder = {
  'oms/online-order-v2/list': () => require('#/screens/oms/online-order-v2/list'),
  'oms/online-order-v2/stock-out-goods': () => require('#/screens/oms/online-order-v2/stock-out-goods'),
};
