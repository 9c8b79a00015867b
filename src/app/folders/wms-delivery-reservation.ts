// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/delivery-reservation/add': () => require('#/screens/wms/delivery-reservation/add'),
  'wms/delivery-reservation/appointment-wave': () => require('#/screens/wms/delivery-reservation/appointment-wave'),
  'wms/delivery-reservation/freight-company': () => require('#/screens/wms/delivery-reservation/freight-company'),
  'wms/delivery-reservation/orders': () => require('#/screens/wms/delivery-reservation/orders'),
};
