// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/revenue-collection-report-v2/data': () => require('#/screens/report/revenue-collection-report-v2/data'),
};
