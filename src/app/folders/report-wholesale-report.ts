// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Holds on-demand loaders for the data and detail screens of report/wholesale-report, keyed by
 * path.
 */
export const folder: ScreenFolder = {
  'report/wholesale-report/data': () => require('#/screens/report/wholesale-report/data'),
  'report/wholesale-report/detail': () => require('#/screens/report/wholesale-report/detail'),
};
