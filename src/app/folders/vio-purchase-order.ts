// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/purchase-order/preselect': () => require('#/screens/vio/purchase-order/preselect'),
};
