// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps two report/distribution-report keys to loaders; the report/distribution-sale-report screens
 * have their own table.
 */
export const folder: ScreenFolder = {
  'report/distribution-report/data': () => require('#/screens/report/distribution-report/data'),
  'report/distribution-report/detail': () => require('#/screens/report/distribution-report/detail'),
};
