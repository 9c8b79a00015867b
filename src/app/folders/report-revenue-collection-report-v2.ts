// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/revenue-collection-report-v2/data': () => require('#/screens/report/revenue-collection-report-v2/data'),
};
