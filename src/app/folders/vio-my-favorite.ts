// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Matches vio/my-favorite keys with their screen loaders. The orders and orders-select keys name
 * separate modules, and here the select word comes last, unlike select-orders under
 * vio/branch-review.
 */
export const folder: ScreenFolder = {
  'vio/my-favorite/add': () => require('#/screens/vio/my-favorite/add'),
  'vio/my-favorite/detail': () => require('#/screens/vio/my-favorite/detail'),
  'vio/my-favorite/goods': () => require('#/screens/vio/my-favorite/goods'),
  'vio/my-favorite/orders': () => require('#/screens/vio/my-favorite/orders'),
  'vio/my-favorite/orders-select': () => require('#/screens/vio/my-favorite/orders-select'),
  'vio/my-favorite/search': () => require('#/screens/vio/my-favorite/search'),
};
