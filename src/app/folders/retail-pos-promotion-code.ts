// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Links two retail/pos-promotion-code keys to loaders that require the list or detail module on
 * call.
 */
export const folder: ScreenFolder = {
  'retail/pos-promotion-code/detail': () => require('#/screens/retail/pos-promotion-code/detail'),
  'retail/pos-promotion-code/list': () => require('#/screens/retail/pos-promotion-code/list'),
};
