// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Defers loading of three fund/fund-accounts-recharge screens. These keys are separate from
 * fund/accounts/recharge, which sits in the fund/accounts table.
 */
export const folder: ScreenFolder = {
  'fund/fund-accounts-recharge/order': () => require('#/screens/fund/fund-accounts-recharge/order'),
  'fund/fund-accounts-recharge/orders': () => require('#/screens/fund/fund-accounts-recharge/orders'),
  'fund/fund-accounts-recharge/recharge': () => require('#/screens/fund/fund-accounts-recharge/recharge'),
};
