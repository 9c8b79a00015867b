// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps seven report/branch-operation-report keys to loaders. The data and branch-data keys lead to
 * different modules, and so do the breakdown screens such as cash and payment, so each one is
 * evaluated on its own first call and a repeated call reuses the cached module.
 */
export const folder: ScreenFolder = {
  'report/branch-operation-report/branch-data': () => require('#/screens/report/branch-operation-report/branch-data'),
  'report/branch-operation-report/branch-detail': () =>
    require('#/screens/report/branch-operation-report/branch-detail'),
  'report/branch-operation-report/cash': () => require('#/screens/report/branch-operation-report/cash'),
  'report/branch-operation-report/data': () => require('#/screens/report/branch-operation-report/data'),
  'report/branch-operation-report/deposit': () => require('#/screens/report/branch-operation-report/deposit'),
  'report/branch-operation-report/discount': () => require('#/screens/report/branch-operation-report/discount'),
  'report/branch-operation-report/payment': () => require('#/screens/report/branch-operation-report/payment'),
};
