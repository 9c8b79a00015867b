// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps two retail/pos-bills-closed keys to functions that require their screen when called.
 */
export const folder: ScreenFolder = {
  'retail/pos-bills-closed/detail': () => require('#/screens/retail/pos-bills-closed/detail'),
  'retail/pos-bills-closed/list': () => require('#/screens/retail/pos-bills-closed/list'),
};
