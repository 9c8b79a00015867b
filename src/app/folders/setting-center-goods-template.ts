// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects two setting-center/goods-template keys to loaders; the singular and plural order keys
 * load different modules.
 */
export const folder: ScreenFolder = {
  'setting-center/goods-template/order': () => require('#/screens/setting-center/goods-template/order'),
  'setting-center/goods-template/orders': () => require('#/screens/setting-center/goods-template/orders'),
};
