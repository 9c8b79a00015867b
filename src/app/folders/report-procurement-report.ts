// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps three report/procurement-report keys to loaders; detail and deep-detail are independent
 * entries, each requiring a module of its own.
 */
export const folder: ScreenFolder = {
  'report/procurement-report/data': () => require('#/screens/report/procurement-report/data'),
  'report/procurement-report/deep-detail': () => require('#/screens/report/procurement-report/deep-detail'),
  'report/procurement-report/detail': () => require('#/screens/report/procurement-report/detail'),
};
