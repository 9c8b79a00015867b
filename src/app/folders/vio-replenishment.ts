// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Links ten vio/replenishment keys to deferred require calls. The screens load independently, so
 * calling the cart loader does not by itself evaluate goods, stock or the others; that happens
 * only if the cart module imports them. Any setup a screen module does at top level waits for that
 * first load.
 */
export const folder: ScreenFolder = {
  'vio/replenishment/brands': () => require('#/screens/vio/replenishment/brands'),
  'vio/replenishment/cart': () => require('#/screens/vio/replenishment/cart'),
  'vio/replenishment/detail': () => require('#/screens/vio/replenishment/detail'),
  'vio/replenishment/goods': () => require('#/screens/vio/replenishment/goods'),
  'vio/replenishment/preselect': () => require('#/screens/vio/replenishment/preselect'),
  'vio/replenishment/request-shortage': () => require('#/screens/vio/replenishment/request-shortage'),
  'vio/replenishment/result': () => require('#/screens/vio/replenishment/result'),
  'vio/replenishment/scan-result': () => require('#/screens/vio/replenishment/scan-result'),
  'vio/replenishment/search': () => require('#/screens/vio/replenishment/search'),
  'vio/replenishment/stock': () => require('#/screens/vio/replenishment/stock'),
};
