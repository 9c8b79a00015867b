// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects three report/business-gross-profit-report keys to loaders; detail and goods-detail are
 * separate modules, and neither is evaluated by importing this table.
 */
export const folder: ScreenFolder = {
  'report/business-gross-profit-report/data': () => require('#/screens/report/business-gross-profit-report/data'),
  'report/business-gross-profit-report/detail': () => require('#/screens/report/business-gross-profit-report/detail'),
  'report/business-gross-profit-report/goods-detail': () =>
    require('#/screens/report/business-gross-profit-report/goods-detail'),
};
