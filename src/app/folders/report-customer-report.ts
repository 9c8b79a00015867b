// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Holds loaders for two report/customer-report screens, keyed by their path below the screens
 * root.
 */
export const folder: ScreenFolder = {
  'report/customer-report/data': () => require('#/screens/report/customer-report/data'),
  'report/customer-report/detail': () => require('#/screens/report/customer-report/detail'),
};
