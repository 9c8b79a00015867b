// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/card-rank-report/index': () => require('#/screens/report/card-rank-report/index'),
};
