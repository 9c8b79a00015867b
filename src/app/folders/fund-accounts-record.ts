// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps five screen keys under fund/accounts-record to functions that load the matching module.
 * Importing the table loads no screen through it; that waits until a function is called.
 */
export const folder: ScreenFolder = {
  'fund/accounts-record/accounts': () => require('#/screens/fund/accounts-record/accounts'),
  'fund/accounts-record/citic-detail': () => require('#/screens/fund/accounts-record/citic-detail'),
  'fund/accounts-record/detail': () => require('#/screens/fund/accounts-record/detail'),
  'fund/accounts-record/download-bill': () => require('#/screens/fund/accounts-record/download-bill'),
  'fund/accounts-record/list': () => require('#/screens/fund/accounts-record/list'),
};
