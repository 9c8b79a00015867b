// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps two report/business-report keys to loaders whose require runs at call time, not import
 * time.
 */
export const folder: ScreenFolder = {
  'report/business-report/data': () => require('#/screens/report/business-report/data'),
  'report/business-report/detail': () => require('#/screens/report/business-report/detail'),
};
