// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Ties seven fund/accounts keys to loader functions. Each key repeats the module path below
 * #/screens, so moving or renaming a screen changes the key and the require string together.
 */
export const folder: ScreenFolder = {
  'fund/accounts/bind': () => require('#/screens/fund/accounts/bind'),
  'fund/accounts/confirm': () => require('#/screens/fund/accounts/confirm'),
  'fund/accounts/order': () => require('#/screens/fund/accounts/order'),
  'fund/accounts/orders': () => require('#/screens/fund/accounts/orders'),
  'fund/accounts/recharge': () => require('#/screens/fund/accounts/recharge'),
  'fund/accounts/record': () => require('#/screens/fund/accounts/record'),
  'fund/accounts/result': () => require('#/screens/fund/accounts/result'),
};
