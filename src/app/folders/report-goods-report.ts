// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'report/goods-report/favorite': () => require('#/screens/report/goods-report/favorite'),
  'report/goods-report/flags': () => require('#/screens/report/goods-report/flags'),
};
