// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Requires the vio/transfer-money detail, edit, list and select-account screens lazily, so reading
 * a key's function does not yet load anything.
 */
export const folder: ScreenFolder = {
  'vio/transfer-money/detail': () => require('#/screens/vio/transfer-money/detail'),
  'vio/transfer-money/edit': () => require('#/screens/vio/transfer-money/edit'),
  'vio/transfer-money/list': () => require('#/screens/vio/transfer-money/list'),
  'vio/transfer-money/select-account': () => require('#/screens/vio/transfer-money/select-account'),
};
