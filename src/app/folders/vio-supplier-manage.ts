// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Finds vio/supplier-manage screens by key and requires them on call. The supplier-type and
 * supplier-types keys differ only in the final letter, and both are valid, so a slip between them
 * goes unnoticed at lookup.
 */
export const folder: ScreenFolder = {
  'vio/supplier-manage/detail': () => require('#/screens/vio/supplier-manage/detail'),
  'vio/supplier-manage/list': () => require('#/screens/vio/supplier-manage/list'),
  'vio/supplier-manage/result': () => require('#/screens/vio/supplier-manage/result'),
  'vio/supplier-manage/search': () => require('#/screens/vio/supplier-manage/search'),
  'vio/supplier-manage/supplier-type': () => require('#/screens/vio/supplier-manage/supplier-type'),
  'vio/supplier-manage/supplier-types': () => require('#/screens/vio/supplier-manage/supplier-types'),
};
