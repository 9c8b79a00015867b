// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/direct-receipt/add': () => require('#/screens/wms/direct-receipt/add'),
  'wms/direct-receipt/detail': () => require('#/screens/wms/direct-receipt/detail'),
  'wms/direct-receipt/edit': () => require('#/screens/wms/direct-receipt/edit'),
  'wms/direct-receipt/orders': () => require('#/screens/wms/direct-receipt/orders'),
  'wms/direct-receipt/supplier-detail': () => require('#/screens/wms/direct-receipt/supplier-detail'),
};
