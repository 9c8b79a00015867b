// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Lists five report/abnormal-report screens behind loader functions. The two video screens are
 * loaded separately from the data and detail ones, so requiring one loader's module does not call
 * the other loaders.
 */
export const folder: ScreenFolder = {
  'report/abnormal-report/data': () => require('#/screens/report/abnormal-report/data'),
  'report/abnormal-report/detail': () => require('#/screens/report/abnormal-report/detail'),
  'report/abnormal-report/goods-detail': () => require('#/screens/report/abnormal-report/goods-detail'),
  'report/abnormal-report/video-player': () => require('#/screens/report/abnormal-report/video-player'),
  'report/abnormal-report/video-preselect': () => require('#/screens/report/abnormal-report/video-preselect'),
};
