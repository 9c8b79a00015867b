// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/production-process/add': () => require('#/screens/wms/production-process/add'),
  'wms/production-process/order': () => require('#/screens/wms/production-process/order'),
  'wms/production-process/orders': () => require('#/screens/wms/production-process/orders'),
  'wms/production-process/processitem': () => require('#/screens/wms/production-process/processitem'),
  'wms/production-process/processmaterialitem': () => require('#/screens/wms/production-process/processmaterialitem'),
};
