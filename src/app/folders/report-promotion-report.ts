// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps four report/promotion-report keys to deferred requires. The order and orders keys differ by
 * one letter and load different modules.
 */
export const folder: ScreenFolder = {
  'report/promotion-report/data': () => require('#/screens/report/promotion-report/data'),
  'report/promotion-report/order': () => require('#/screens/report/promotion-report/order'),
  'report/promotion-report/orders': () => require('#/screens/report/promotion-report/orders'),
  'report/promotion-report/search': () => require('#/screens/report/promotion-report/search'),
};
