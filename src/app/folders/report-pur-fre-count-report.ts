// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/pur-fre-count-report/data': () => require('#/screens/report/pur-fre-count-report/data'),
};
