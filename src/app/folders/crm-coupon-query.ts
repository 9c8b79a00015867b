// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/coupon-query/detail': () => require('#/screens/crm/coupon-query/detail'),
};
