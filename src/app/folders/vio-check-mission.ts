// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Routes ten vio/check-mission keys to deferred screen modules. Names with the check- prefix stand
 * beside plain ones: check-preselect and preselect are separate modules, and check-order and
 * check-orders differ by one letter. Shortening or mixing up such a key can still reach a real
 * screen, just the wrong one.
 */
export const folder: ScreenFolder = {
  'vio/check-mission/check-order': () => require('#/screens/vio/check-mission/check-order'),
  'vio/check-mission/check-orders': () => require('#/screens/vio/check-mission/check-orders'),
  'vio/check-mission/check-preselect': () => require('#/screens/vio/check-mission/check-preselect'),
  'vio/check-mission/edit': () => require('#/screens/vio/check-mission/edit'),
  'vio/check-mission/goods': () => require('#/screens/vio/check-mission/goods'),
  'vio/check-mission/missions': () => require('#/screens/vio/check-mission/missions'),
  'vio/check-mission/preselect': () => require('#/screens/vio/check-mission/preselect'),
  'vio/check-mission/reselect': () => require('#/screens/vio/check-mission/reselect'),
  'vio/check-mission/result': () => require('#/screens/vio/check-mission/result'),
  'vio/check-mission/search': () => require('#/screens/vio/check-mission/search'),
};
