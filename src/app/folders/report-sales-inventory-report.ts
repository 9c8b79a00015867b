// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps two report/sales-inventory-report keys to loaders, with nothing required until one of them
 * is called.
 */
export const folder: ScreenFolder = {
  'report/sales-inventory-report/data': () => require('#/screens/report/sales-inventory-report/data'),
  'report/sales-inventory-report/detail': () => require('#/screens/report/sales-inventory-report/detail'),
};
