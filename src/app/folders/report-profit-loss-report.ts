// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Links two report/profit-loss-report keys to loaders that return the required module's exports.
 */
export const folder: ScreenFolder = {
  'report/profit-loss-report/data': () => require('#/screens/report/profit-loss-report/data'),
  'report/profit-loss-report/detail': () => require('#/screens/report/profit-loss-report/detail'),
};
