// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/goods-sort/list': () => require('#/screens/vio/goods-sort/list'),
};
