// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps two report/ai-recognition-report keys to deferred requires; an error during module
 * evaluation surfaces at the loader call.
 */
export const folder: ScreenFolder = {
  'report/ai-recognition-report/data': () => require('#/screens/report/ai-recognition-report/data'),
  'report/ai-recognition-report/detail': () => require('#/screens/report/ai-recognition-report/detail'),
};
