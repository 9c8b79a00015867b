// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/return-basket/add': () => require('#/screens/wms/return-basket/add'),
  'wms/return-basket/add-search': () => require('#/screens/wms/return-basket/add-search'),
  'wms/return-basket/detail': () => require('#/screens/wms/return-basket/detail'),
  'wms/return-basket/driverconfirm': () => require('#/screens/wms/return-basket/driverconfirm'),
  'wms/return-basket/orders': () => require('#/screens/wms/return-basket/orders'),
  'wms/return-basket/result': () => require('#/screens/wms/return-basket/result'),
};
