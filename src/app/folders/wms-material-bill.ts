// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'wms/material-bill/deep-goods': () => require('#/screens/wms/material-bill/deep-goods'),
  'wms/material-bill/deep-search': () => require('#/screens/wms/material-bill/deep-search'),
  'wms/material-bill/detail': () => require('#/screens/wms/material-bill/detail'),
  'wms/material-bill/goods': () => require('#/screens/wms/material-bill/goods'),
  'wms/material-bill/order': () => require('#/screens/wms/material-bill/order'),
  'wms/material-bill/orders': () => require('#/screens/wms/material-bill/orders'),
  'wms/material-bill/preselect': () => require('#/screens/wms/material-bill/preselect'),
  'wms/material-bill/search': () => require('#/screens/wms/material-bill/search'),
};
