// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/analysis-member/data': () => require('#/screens/crm/analysis-member/data'),
  'crm/analysis-member/detail': () => require('#/screens/crm/analysis-member/detail'),
};
