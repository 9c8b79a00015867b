// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/purchase-receive/detail': () => require('#/screens/vio/purchase-receive/detail'),
  'vio/purchase-receive/goods': () => require('#/screens/vio/purchase-receive/goods'),
  'vio/purchase-receive/search': () => require('#/screens/vio/purchase-receive/search'),
  'vio/purchase-receive/select-employees': () => require('#/screens/vio/purchase-receive/select-employees'),
};
