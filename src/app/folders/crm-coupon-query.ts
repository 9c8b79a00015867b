// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/coupon-query/detail': () => require('#/screens/crm/coupon-query/detail'),
};
