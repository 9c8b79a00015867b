// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/refund-order-v2/orders': () => require('#/screens/zorvane/refund-order-v2/orders'),
  'zorvane/refund-order-v2/refund-order-detail': () => require('#/screens/zorvane/refund-order-v2/refund-order-detail'),
  'zorvane/refund-order-v2/result': () => require('#/screens/zorvane/refund-order-v2/result'),
};
