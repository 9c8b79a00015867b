// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/basket-statistics/list': () => require('#/screens/wms/basket-statistics/list'),
};
