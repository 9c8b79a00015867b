// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Loads the whs/wholesale-back screens through functions that return the required module directly.
 * The call is synchronous, so a caller receives the exports at once and not a promise.
 */
export const folder: ScreenFolder = {
  'whs/wholesale-back/edit': () => require('#/screens/whs/wholesale-back/edit'),
  'whs/wholesale-back/goods': () => require('#/screens/whs/wholesale-back/goods'),
  'whs/wholesale-back/order': () => require('#/screens/whs/wholesale-back/order'),
  'whs/wholesale-back/preselect': () => require('#/screens/whs/wholesale-back/preselect'),
  'whs/wholesale-back/search': () => require('#/screens/whs/wholesale-back/search'),
};
