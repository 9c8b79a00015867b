// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects six vio/branch-process keys to lazily required screens. Key and require path carry the
 * same text after #/screens/, so renaming a screen means changing both, or the loader points at a
 * missing module.
 */
export const folder: ScreenFolder = {
  'vio/branch-process/detail': () => require('#/screens/vio/branch-process/detail'),
  'vio/branch-process/goods': () => require('#/screens/vio/branch-process/goods'),
  'vio/branch-process/order': () => require('#/screens/vio/branch-process/order'),
  'vio/branch-process/orders': () => require('#/screens/vio/branch-process/orders'),
  'vio/branch-process/preselect': () => require('#/screens/vio/branch-process/preselect'),
  'vio/branch-process/search': () => require('#/screens/vio/branch-process/search'),
};
