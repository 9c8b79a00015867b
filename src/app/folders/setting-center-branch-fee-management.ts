// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps four setting-center/branch-fee-management keys to loaders. The detail and branch-fee-detail
 * keys name different modules, so the shorter one cannot stand in for the longer.
 */
export const folder: ScreenFolder = {
  'setting-center/branch-fee-management/branch-fee-detail': () =>
    require('#/screens/setting-center/branch-fee-management/branch-fee-detail'),
  'setting-center/branch-fee-management/detail': () => require('#/screens/setting-center/branch-fee-management/detail'),
  'setting-center/branch-fee-management/list': () => require('#/screens/setting-center/branch-fee-management/list'),
  'setting-center/branch-fee-management/new-branch-fee': () =>
    require('#/screens/setting-center/branch-fee-management/new-branch-fee'),
};
