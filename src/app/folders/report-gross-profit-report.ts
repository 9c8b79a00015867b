// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps five report/gross-profit-report keys to loaders. The keys deep-detail, deep-detail-other
 * and deep-detail-others are three distinct modules, so the endings matter whenever a key or its
 * path is edited.
 */
export const folder: ScreenFolder = {
  'report/gross-profit-report/data': () => require('#/screens/report/gross-profit-report/data'),
  'report/gross-profit-report/deep-detail': () => require('#/screens/report/gross-profit-report/deep-detail'),
  'report/gross-profit-report/deep-detail-other': () =>
    require('#/screens/report/gross-profit-report/deep-detail-other'),
  'report/gross-profit-report/deep-detail-others': () =>
    require('#/screens/report/gross-profit-report/deep-detail-others'),
  'report/gross-profit-report/detail': () => require('#/screens/report/gross-profit-report/detail'),
};
