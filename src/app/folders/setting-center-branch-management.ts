// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs three setting-center/branch-management keys with on-demand requires; fee screens are keyed
 * under setting-center/branch-fee-management in a table of their own.
 */
export const folder: ScreenFolder = {
  'setting-center/branch-management/detail': () => require('#/screens/setting-center/branch-management/detail'),
  'setting-center/branch-management/list': () => require('#/screens/setting-center/branch-management/list'),
  'setting-center/branch-management/result': () => require('#/screens/setting-center/branch-management/result'),
};
