// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'whs/wholesale/detail': () => require('#/screens/whs/wholesale/detail'),
  'whs/wholesale/goods': () => require('#/screens/whs/wholesale/goods'),
  'whs/wholesale/order': () => require('#/screens/whs/wholesale/order'),
  'whs/wholesale/pay': () => require('#/screens/whs/wholesale/pay'),
  'whs/wholesale/preselect': () => require('#/screens/whs/wholesale/preselect'),
  'whs/wholesale/scan-result': () => require('#/screens/whs/wholesale/scan-result'),
  'whs/wholesale/search': () => require('#/screens/whs/wholesale/search'),
};
