// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/production-receipt/order': () => require('#/screens/wms/production-receipt/order'),
  'wms/production-receipt/orders': () => require('#/screens/wms/production-receipt/orders'),
};
