// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs warehouse-location-info keys with loaders for their edit, list, result and select-branch
 * screens. The require paths are plain string literals, which lets a bundler find the modules
 * without running the code.
 */
export const folder: ScreenFolder = {
  'setting-center/warehouse-location-info/edit': () => require('#/screens/setting-center/warehouse-location-info/edit'),
  'setting-center/warehouse-location-info/list': () => require('#/screens/setting-center/warehouse-location-info/list'),
  'setting-center/warehouse-location-info/result': () =>
    require('#/screens/setting-center/warehouse-location-info/result'),
  'setting-center/warehouse-location-info/select-branch': () =>
    require('#/screens/setting-center/warehouse-location-info/select-branch'),
};
