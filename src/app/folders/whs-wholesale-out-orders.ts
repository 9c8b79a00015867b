// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'whs/wholesale-out-orders/goods': () => require('#/screens/whs/wholesale-out-orders/goods'),
  'whs/wholesale-out-orders/order': () => require('#/screens/whs/wholesale-out-orders/order'),
  'whs/wholesale-out-orders/order-detail': () => require('#/screens/whs/wholesale-out-orders/order-detail'),
  'whs/wholesale-out-orders/orders': () => require('#/screens/whs/wholesale-out-orders/orders'),
};
