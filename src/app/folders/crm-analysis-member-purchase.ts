// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/analysis-member-purchase/data': () => require('#/screens/crm/analysis-member-purchase/data'),
  'crm/analysis-member-purchase/detail': () => require('#/screens/crm/analysis-member-purchase/detail'),
};
