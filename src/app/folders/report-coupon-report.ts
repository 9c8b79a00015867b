// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs the data and detail screens of report/coupon-report with functions that load them on
 * demand.
 */
export const folder: ScreenFolder = {
  'report/coupon-report/data': () => require('#/screens/report/coupon-report/data'),
  'report/coupon-report/detail': () => require('#/screens/report/coupon-report/detail'),
};
