// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects three report/revenue-collection-report keys to loaders. The similarly named
 * report/revenue-collection-report-v2 data screen is held in a separate table.
 */
export const folder: ScreenFolder = {
  'report/revenue-collection-report/coupon-platform': () =>
    require('#/screens/report/revenue-collection-report/coupon-platform'),
  'report/revenue-collection-report/data': () => require('#/screens/report/revenue-collection-report/data'),
  'report/revenue-collection-report/detail': () => require('#/screens/report/revenue-collection-report/detail'),
};
