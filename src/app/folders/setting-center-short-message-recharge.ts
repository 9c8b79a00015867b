// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Ties the short-message-recharge list, result and reject-result keys to deferred require calls,
 * so importing the map does not run the screens' own code.
 */
export const folder: ScreenFolder = {
  'setting-center/short-message-recharge/list': () => require('#/screens/setting-center/short-message-recharge/list'),
  'setting-center/short-message-recharge/reject-result': () =>
    require('#/screens/setting-center/short-message-recharge/reject-result'),
  'setting-center/short-message-recharge/result': () =>
    require('#/screens/setting-center/short-message-recharge/result'),
};
