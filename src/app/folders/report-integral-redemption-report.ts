// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Defers two report/integral-redemption-report screens behind loaders, so importing the table
 * stays cheap however heavy they are.
 */
export const folder: ScreenFolder = {
  'report/integral-redemption-report/data': () => require('#/screens/report/integral-redemption-report/data'),
  'report/integral-redemption-report/detail': () => require('#/screens/report/integral-redemption-report/detail'),
};
