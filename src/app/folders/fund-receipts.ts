// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Links four fund/receipts keys to functions that require the screen on demand, so listing a
 * screen here does not evaluate it.
 */
export const folder: ScreenFolder = {
  'fund/receipts/order': () => require('#/screens/fund/receipts/order'),
  'fund/receipts/orders': () => require('#/screens/fund/receipts/orders'),
  'fund/receipts/result': () => require('#/screens/fund/receipts/result'),
  'fund/receipts/select-bank': () => require('#/screens/fund/receipts/select-bank'),
};
