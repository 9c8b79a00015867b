// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/replenishment/brands': () => require('#/screens/vio/replenishment/brands'),
};
