// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/goods-sort/list': () => require('#/screens/vio/goods-sort/list'),
};
