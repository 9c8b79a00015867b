// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps four retail/pos-grant-code keys to loaders. The table holds functions, so reading an entry
 * without calling it loads nothing.
 */
export const folder: ScreenFolder = {
  'retail/pos-grant-code/bind': () => require('#/screens/retail/pos-grant-code/bind'),
  'retail/pos-grant-code/detail': () => require('#/screens/retail/pos-grant-code/detail'),
  'retail/pos-grant-code/list': () => require('#/screens/retail/pos-grant-code/list'),
  'retail/pos-grant-code/password': () => require('#/screens/retail/pos-grant-code/password'),
};
