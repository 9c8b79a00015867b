// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/bills/detail': () => require('#/screens/vio/bills/detail'),
  'vio/bills/list': () => require('#/screens/vio/bills/list'),
};
