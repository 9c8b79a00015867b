// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/analysis-member-deposit-consume/detail': () => require('#/screens/crm/analysis-member-deposit-consume/detail'),
  'crm/analysis-member-deposit-consume/list': () => require('#/screens/crm/analysis-member-deposit-consume/list'),
};
