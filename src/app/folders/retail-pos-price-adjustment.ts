// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps ten retail/pos-price-adjustment keys to loaders. The order, orders and process-order keys
 * resolve to three different modules, and the two select- screens are entries in their own right,
 * with keys like the rest. As an example, folder['retail/pos-price-adjustment/goods']() evaluates
 * that goods module on the first call and hands back the cached exports on the second.
 */
export const folder: ScreenFolder = {
  'retail/pos-price-adjustment/branch-prices': () => require('#/screens/retail/pos-price-adjustment/branch-prices'),
  'retail/pos-price-adjustment/detail': () => require('#/screens/retail/pos-price-adjustment/detail'),
  'retail/pos-price-adjustment/goods': () => require('#/screens/retail/pos-price-adjustment/goods'),
  'retail/pos-price-adjustment/order': () => require('#/screens/retail/pos-price-adjustment/order'),
  'retail/pos-price-adjustment/orders': () => require('#/screens/retail/pos-price-adjustment/orders'),
  'retail/pos-price-adjustment/preselect': () => require('#/screens/retail/pos-price-adjustment/preselect'),
  'retail/pos-price-adjustment/process-order': () => require('#/screens/retail/pos-price-adjustment/process-order'),
  'retail/pos-price-adjustment/search': () => require('#/screens/retail/pos-price-adjustment/search'),
  'retail/pos-price-adjustment/select-adjustment-levels': () =>
    require('#/screens/retail/pos-price-adjustment/select-adjustment-levels'),
  'retail/pos-price-adjustment/select-notice-time-types': () =>
    require('#/screens/retail/pos-price-adjustment/select-notice-time-types'),
};
