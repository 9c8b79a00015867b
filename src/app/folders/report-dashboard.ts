// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps twelve report/dashboard keys to loaders. Three of the keys differ by little:
 * report/dashboard/dashboard, report/dashboard/dashboards and report/dashboard/single-dashboard
 * point to three separate modules, so a slip of one letter still finds a loader but opens another
 * screen. The folder name is repeated in the first of them because the last segment names the
 * module.
 */
export const folder: ScreenFolder = {
  'report/dashboard/block-list': () => require('#/screens/report/dashboard/block-list'),
  'report/dashboard/branches-data-block': () => require('#/screens/report/dashboard/branches-data-block'),
  'report/dashboard/dashboard': () => require('#/screens/report/dashboard/dashboard'),
  'report/dashboard/dashboards': () => require('#/screens/report/dashboard/dashboards'),
  'report/dashboard/detail': () => require('#/screens/report/dashboard/detail'),
  'report/dashboard/edit': () => require('#/screens/report/dashboard/edit'),
  'report/dashboard/goods-template': () => require('#/screens/report/dashboard/goods-template'),
  'report/dashboard/preview': () => require('#/screens/report/dashboard/preview'),
  'report/dashboard/search': () => require('#/screens/report/dashboard/search'),
  'report/dashboard/select-blocks': () => require('#/screens/report/dashboard/select-blocks'),
  'report/dashboard/single-dashboard': () => require('#/screens/report/dashboard/single-dashboard'),
  'report/dashboard/table-report': () => require('#/screens/report/dashboard/table-report'),
};
