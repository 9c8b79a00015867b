// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs three report/salesperson-commission-report keys with loaders. The wrapped deep-detail
 * entry returns its module just as the one-line entries do.
 */
export const folder: ScreenFolder = {
  'report/salesperson-commission-report/data': () => require('#/screens/report/salesperson-commission-report/data'),
  'report/salesperson-commission-report/deep-detail': () =>
    require('#/screens/report/salesperson-commission-report/deep-detail'),
  'report/salesperson-commission-report/detail': () => require('#/screens/report/salesperson-commission-report/detail'),
};
