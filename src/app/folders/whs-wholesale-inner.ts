// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Points nine whs/wholesale-inner keys at deferred screen modules. The order, orders and
 * sale-order keys lead to three different modules, and goods-detail is separate from goods. This
 * folder has no plain detail key, so a lookup for one yields undefined, and calling that result
 * would throw.
 */
export const folder: ScreenFolder = {
  'whs/wholesale-inner/create': () => require('#/screens/whs/wholesale-inner/create'),
  'whs/wholesale-inner/edit': () => require('#/screens/whs/wholesale-inner/edit'),
  'whs/wholesale-inner/goods': () => require('#/screens/whs/wholesale-inner/goods'),
  'whs/wholesale-inner/goods-detail': () => require('#/screens/whs/wholesale-inner/goods-detail'),
  'whs/wholesale-inner/order': () => require('#/screens/whs/wholesale-inner/order'),
  'whs/wholesale-inner/orders': () => require('#/screens/whs/wholesale-inner/orders'),
  'whs/wholesale-inner/preselect': () => require('#/screens/whs/wholesale-inner/preselect'),
  'whs/wholesale-inner/sale-order': () => require('#/screens/whs/wholesale-inner/sale-order'),
  'whs/wholesale-inner/search': () => require('#/screens/whs/wholesale-inner/search'),
};
