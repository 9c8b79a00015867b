// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs two report/history-report keys with functions that require the screen module when called.
 */
export const folder: ScreenFolder = {
  'report/history-report/data': () => require('#/screens/report/history-report/data'),
  'report/history-report/detail': () => require('#/screens/report/history-report/detail'),
};
