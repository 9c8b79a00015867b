// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/branch-performance-summary-report/index': () =>
    require('#/screens/report/branch-performance-summary-report/index'),
};
