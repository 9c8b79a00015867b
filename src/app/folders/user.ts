// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Loads the screens kept directly under user, so these keys have two segments where the
 * setting-center ones have three. The update-password, update-password-special and
 * update-user-center-password keys lead to three separate modules, and a change to one does not
 * reach the others.
 */
export const folder: ScreenFolder = {
  'user/business-query': () => require('#/screens/user/business-query'),
  'user/check-code': () => require('#/screens/user/check-code'),
  'user/goods-layout-config': () => require('#/screens/user/goods-layout-config'),
  'user/order-printer': () => require('#/screens/user/order-printer'),
  'user/order-printer-setting': () => require('#/screens/user/order-printer-setting'),
  'user/privacy': () => require('#/screens/user/privacy'),
  'user/update-password': () => require('#/screens/user/update-password'),
  'user/update-password-special': () => require('#/screens/user/update-password-special'),
  'user/update-user-center-password': () => require('#/screens/user/update-user-center-password'),
};
