// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/analysis-zorvane2-business/data': () => require('#/screens/zorvane/analysis-zorvane2-business/data'),
};
