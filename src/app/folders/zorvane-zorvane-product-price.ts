// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-product-price/create': () => require('#/screens/zorvane/zorvane-product-price/create'),
  'zorvane/zorvane-product-price/detail': () => require('#/screens/zorvane/zorvane-product-price/detail'),
  'zorvane/zorvane-product-price/detail-item': () => require('#/screens/zorvane/zorvane-product-price/detail-item'),
  'zorvane/zorvane-product-price/detail-price': () => require('#/screens/zorvane/zorvane-product-price/detail-price'),
  'zorvane/zorvane-product-price/goods': () => require('#/screens/zorvane/zorvane-product-price/goods'),
  'zorvane/zorvane-product-price/orders': () => require('#/screens/zorvane/zorvane-product-price/orders'),
  'zorvane/zorvane-product-price/query-goods': () => require('#/screens/zorvane/zorvane-product-price/query-goods'),
  'zorvane/zorvane-product-price/query-search': () => require('#/screens/zorvane/zorvane-product-price/query-search'),
  'zorvane/zorvane-product-price/result': () => require('#/screens/zorvane/zorvane-product-price/result'),
  'zorvane/zorvane-product-price/search': () => require('#/screens/zorvane/zorvane-product-price/search'),
};
