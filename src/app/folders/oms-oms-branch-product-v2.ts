// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Offers the two oms/oms-branch-product-v2 screens as loaders; the v2 suffix belongs to the key.
 */
export const folder: ScreenFolder = {
  'oms/oms-branch-product-v2/details': () => require('#/screens/oms/oms-branch-product-v2/details'),
  'oms/oms-branch-product-v2/list': () => require('#/screens/oms/oms-branch-product-v2/list'),
};
