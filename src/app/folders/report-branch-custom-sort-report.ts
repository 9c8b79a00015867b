// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/branch-custom-sort-report/data': () => require('#/screens/report/branch-custom-sort-report/data'),
};
