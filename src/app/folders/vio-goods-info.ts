// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Collects the loaders for the 23 vio/goods-info screens, the largest folder map here. Since only
 * arrow functions are built at import time, the size of the list adds little startup work; a
 * screen's module body runs on the first require and its exports are reused afterwards. Several
 * keys come in singular and plural pairs, such as category and categories, department and
 * departments, or unit and units. Each half of a pair has its own module, so a lost or added
 * letter in a caller's key opens the other screen instead of failing the lookup.
 */
export const folder: ScreenFolder = {
  'vio/goods-info/categories': () => require('#/screens/vio/goods-info/categories'),
  'vio/goods-info/category': () => require('#/screens/vio/goods-info/category'),
  'vio/goods-info/department': () => require('#/screens/vio/goods-info/department'),
  'vio/goods-info/departments': () => require('#/screens/vio/goods-info/departments'),
  'vio/goods-info/detail': () => require('#/screens/vio/goods-info/detail'),
  'vio/goods-info/edit': () => require('#/screens/vio/goods-info/edit'),
  'vio/goods-info/goods': () => require('#/screens/vio/goods-info/goods'),
  'vio/goods-info/grade-item-edit': () => require('#/screens/vio/goods-info/grade-item-edit'),
  'vio/goods-info/grade-items': () => require('#/screens/vio/goods-info/grade-items'),
  'vio/goods-info/kits': () => require('#/screens/vio/goods-info/kits'),
  'vio/goods-info/manage-templates': () => require('#/screens/vio/goods-info/manage-templates'),
  'vio/goods-info/other-prices': () => require('#/screens/vio/goods-info/other-prices'),
  'vio/goods-info/other-units': () => require('#/screens/vio/goods-info/other-units'),
  'vio/goods-info/parent-categories': () => require('#/screens/vio/goods-info/parent-categories'),
  'vio/goods-info/request-templates': () => require('#/screens/vio/goods-info/request-templates'),
  'vio/goods-info/result': () => require('#/screens/vio/goods-info/result'),
  'vio/goods-info/search': () => require('#/screens/vio/goods-info/search'),
  'vio/goods-info/search-kits': () => require('#/screens/vio/goods-info/search-kits'),
  'vio/goods-info/select-code': () => require('#/screens/vio/goods-info/select-code'),
  'vio/goods-info/select-code-detail': () => require('#/screens/vio/goods-info/select-code-detail'),
  'vio/goods-info/suppliers': () => require('#/screens/vio/goods-info/suppliers'),
  'vio/goods-info/unit': () => require('#/screens/vio/goods-info/unit'),
  'vio/goods-info/units': () => require('#/screens/vio/goods-info/units'),
};
