// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps six report/bi-reports keys to loaders at two depths: some screens sit directly in the
 * folder, others one level down in a report's own subfolder. A trailing index stays in the key, so
 * report/bi-reports/funds-income-summary-report without /index finds nothing in this table.
 */
export const folder: ScreenFolder = {
  'report/bi-reports/actual-revenue-report': () => require('#/screens/report/bi-reports/actual-revenue-report'),
  'report/bi-reports/funds-collection-summary-report/data': () =>
    require('#/screens/report/bi-reports/funds-collection-summary-report/data'),
  'report/bi-reports/funds-collection-summary-report/list': () =>
    require('#/screens/report/bi-reports/funds-collection-summary-report/list'),
  'report/bi-reports/funds-income-summary-report/field-detail': () =>
    require('#/screens/report/bi-reports/funds-income-summary-report/field-detail'),
  'report/bi-reports/funds-income-summary-report/index': () =>
    require('#/screens/report/bi-reports/funds-income-summary-report/index'),
  'report/bi-reports/receivable-report': () => require('#/screens/report/bi-reports/receivable-report'),
};
