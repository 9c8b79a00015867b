// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'dealer/account': () => require('#/screens/dealer/account'),
  'dealer/back-order': () => require('#/screens/dealer/back-order'),
  'dealer/back-order-detail': () => require('#/screens/dealer/back-order-detail'),
  'dealer/balance': () => require('#/screens/dealer/balance'),
  'dealer/balance-details': () => require('#/screens/dealer/balance-details'),
  'dealer/confirm': () => require('#/screens/dealer/confirm'),
  'dealer/detail': () => require('#/screens/dealer/detail'),
  'dealer/inner-order': () => require('#/screens/dealer/inner-order'),
  'dealer/inner-order-detail': () => require('#/screens/dealer/inner-order-detail'),
  'dealer/inner-order-edit': () => require('#/screens/dealer/inner-order-edit'),
  'dealer/notice-list': () => require('#/screens/dealer/notice-list'),
  'dealer/order': () => require('#/screens/dealer/order'),
  'dealer/order-detail': () => require('#/screens/dealer/order-detail'),
  'dealer/password': () => require('#/screens/dealer/password'),
  'dealer/policy-details': () => require('#/screens/dealer/policy-details'),
  'dealer/result': () => require('#/screens/dealer/result'),
  'dealer/sale-order': () => require('#/screens/dealer/sale-order'),
  'dealer/sale-order-detail': () => require('#/screens/dealer/sale-order-detail'),
  'dealer/search': () => require('#/screens/dealer/search'),
};
