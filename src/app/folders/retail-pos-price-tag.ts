// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps nine retail/pos-price-tag keys to loaders. Near-matching keys need care: order, orders and
 * orders-detail are three modules, and scan and scan-result are two more. No key is treated as a
 * prefix of another, since a plain object lookup matches the full string.
 */
export const folder: ScreenFolder = {
  'retail/pos-price-tag/detail': () => require('#/screens/retail/pos-price-tag/detail'),
  'retail/pos-price-tag/goods': () => require('#/screens/retail/pos-price-tag/goods'),
  'retail/pos-price-tag/order': () => require('#/screens/retail/pos-price-tag/order'),
  'retail/pos-price-tag/orders': () => require('#/screens/retail/pos-price-tag/orders'),
  'retail/pos-price-tag/orders-detail': () => require('#/screens/retail/pos-price-tag/orders-detail'),
  'retail/pos-price-tag/scan': () => require('#/screens/retail/pos-price-tag/scan'),
  'retail/pos-price-tag/scan-result': () => require('#/screens/retail/pos-price-tag/scan-result'),
  'retail/pos-price-tag/search': () => require('#/screens/retail/pos-price-tag/search'),
  'retail/pos-price-tag/templates': () => require('#/screens/retail/pos-price-tag/templates'),
};
