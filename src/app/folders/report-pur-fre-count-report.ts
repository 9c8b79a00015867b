// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/pur-fre-count-report/data': () => require('#/screens/report/pur-fre-count-report/data'),
};
