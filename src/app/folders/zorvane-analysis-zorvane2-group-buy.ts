// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/analysis-zorvane2-group-buy/data': () => require('#/screens/zorvane/analysis-zorvane2-group-buy/data'),
  'zorvane/analysis-zorvane2-group-buy/detail': () => require('#/screens/zorvane/analysis-zorvane2-group-buy/detail'),
  'zorvane/analysis-zorvane2-group-buy/groups': () => require('#/screens/zorvane/analysis-zorvane2-group-buy/groups'),
};
