// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps four setting-center/goods-category keys to loaders. Both categories and list exist as
 * separate modules here, and setting-center/new-goods-info has another categories screen under its
 * own key.
 */
export const folder: ScreenFolder = {
  'setting-center/goods-category/categories': () => require('#/screens/setting-center/goods-category/categories'),
  'setting-center/goods-category/edit': () => require('#/screens/setting-center/goods-category/edit'),
  'setting-center/goods-category/list': () => require('#/screens/setting-center/goods-category/list'),
  'setting-center/goods-category/result': () => require('#/screens/setting-center/goods-category/result'),
};
