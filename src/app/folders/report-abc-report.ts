// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps the two report/abc-report keys to functions that require their screens when called.
 */
export const folder: ScreenFolder = {
  'report/abc-report/data': () => require('#/screens/report/abc-report/data'),
  'report/abc-report/detail': () => require('#/screens/report/abc-report/detail'),
};
