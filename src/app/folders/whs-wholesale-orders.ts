// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'whs/wholesale-orders/goods': () => require('#/screens/whs/wholesale-orders/goods'),
  'whs/wholesale-orders/order': () => require('#/screens/whs/wholesale-orders/order'),
  'whs/wholesale-orders/order-detail': () => require('#/screens/whs/wholesale-orders/order-detail'),
  'whs/wholesale-orders/orders': () => require('#/screens/whs/wholesale-orders/orders'),
};
