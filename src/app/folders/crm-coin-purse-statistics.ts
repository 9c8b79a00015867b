// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/coin-purse-statistics/data': () => require('#/screens/crm/coin-purse-statistics/data'),
};
