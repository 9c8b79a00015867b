// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'whs/wholesale-out/detail': () => require('#/screens/whs/wholesale-out/detail'),
  'whs/wholesale-out/goods': () => require('#/screens/whs/wholesale-out/goods'),
  'whs/wholesale-out/order': () => require('#/screens/whs/wholesale-out/order'),
  'whs/wholesale-out/orders': () => require('#/screens/whs/wholesale-out/orders'),
  'whs/wholesale-out/pay': () => require('#/screens/whs/wholesale-out/pay'),
  'whs/wholesale-out/preselect': () => require('#/screens/whs/wholesale-out/preselect'),
  'whs/wholesale-out/scan-result': () => require('#/screens/whs/wholesale-out/scan-result'),
  'whs/wholesale-out/search': () => require('#/screens/whs/wholesale-out/search'),
};
