// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps six setting-center/new-product-application keys to functions that load the matching screen
 * module. Because each require call sits inside an arrow function, importing this map evaluates no
 * screen; a module runs when it is first required, and later calls return the cached exports.
 */
export const folder: ScreenFolder = {
  'setting-center/new-product-application/audit-details': () =>
    require('#/screens/setting-center/new-product-application/audit-details'),
  'setting-center/new-product-application/before-create': () =>
    require('#/screens/setting-center/new-product-application/before-create'),
  'setting-center/new-product-application/company-users': () =>
    require('#/screens/setting-center/new-product-application/company-users'),
  'setting-center/new-product-application/edit': () => require('#/screens/setting-center/new-product-application/edit'),
  'setting-center/new-product-application/list': () => require('#/screens/setting-center/new-product-application/list'),
  'setting-center/new-product-application/result': () =>
    require('#/screens/setting-center/new-product-application/result'),
};
