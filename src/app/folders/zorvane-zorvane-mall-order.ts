// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-mall-order/express-package-detail': () =>
    require('#/screens/zorvane/zorvane-mall-order/express-package-detail'),
  'zorvane/zorvane-mall-order/orders': () => require('#/screens/zorvane/zorvane-mall-order/orders'),
  'zorvane/zorvane-mall-order/product-details': () => require('#/screens/zorvane/zorvane-mall-order/product-details'),
  'zorvane/zorvane-mall-order/refund': () => require('#/screens/zorvane/zorvane-mall-order/refund'),
  'zorvane/zorvane-mall-order/result': () => require('#/screens/zorvane/zorvane-mall-order/result'),
  'zorvane/zorvane-mall-order/sale-order-detail': () =>
    require('#/screens/zorvane/zorvane-mall-order/sale-order-detail'),
  'zorvane/zorvane-mall-order/sale-order-distribution': () =>
    require('#/screens/zorvane/zorvane-mall-order/sale-order-distribution'),
  'zorvane/zorvane-mall-order/ship-order': () => require('#/screens/zorvane/zorvane-mall-order/ship-order'),
};
