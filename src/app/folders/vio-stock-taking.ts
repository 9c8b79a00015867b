// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Binds vio/stock-taking keys to their deferred screens. The folder name is also the beginning of
 * vio/stock-taking-orders, so code that selects keys by prefix needs the trailing slash to avoid
 * matching both folders.
 */
export const folder: ScreenFolder = {
  'vio/stock-taking/detail': () => require('#/screens/vio/stock-taking/detail'),
  'vio/stock-taking/goods': () => require('#/screens/vio/stock-taking/goods'),
  'vio/stock-taking/list': () => require('#/screens/vio/stock-taking/list'),
  'vio/stock-taking/missions': () => require('#/screens/vio/stock-taking/missions'),
  'vio/stock-taking/order': () => require('#/screens/vio/stock-taking/order'),
  'vio/stock-taking/preselect': () => require('#/screens/vio/stock-taking/preselect'),
  'vio/stock-taking/scan-result': () => require('#/screens/vio/stock-taking/scan-result'),
  'vio/stock-taking/search': () => require('#/screens/vio/stock-taking/search'),
};
