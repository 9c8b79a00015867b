// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/production-receipt/order': () => require('#/screens/wms/production-receipt/order'),
  'wms/production-receipt/orders': () => require('#/screens/wms/production-receipt/orders'),
};
