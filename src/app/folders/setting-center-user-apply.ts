// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Supplies on-demand loaders for the user-apply list, detail and result screens, keyed by their
 * path below #/screens/.
 */
export const folder: ScreenFolder = {
  'setting-center/user-apply/detail': () => require('#/screens/setting-center/user-apply/detail'),
  'setting-center/user-apply/list': () => require('#/screens/setting-center/user-apply/list'),
  'setting-center/user-apply/result': () => require('#/screens/setting-center/user-apply/result'),
};
