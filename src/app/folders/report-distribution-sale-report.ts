// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects three report/distribution-sale-report keys to on-demand requires. The sale segment
 * keeps them apart from the data and detail keys of report/distribution-report.
 */
export const folder: ScreenFolder = {
  'report/distribution-sale-report/data': () => require('#/screens/report/distribution-sale-report/data'),
  'report/distribution-sale-report/detail': () => require('#/screens/report/distribution-sale-report/detail'),
  'report/distribution-sale-report/goods-detail': () =>
    require('#/screens/report/distribution-sale-report/goods-detail'),
};
