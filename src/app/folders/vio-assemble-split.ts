// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Resolves vio/assemble-split keys to their screen modules on demand. Both create and edit have a
 * module of their own, as do order and orders, so the near-identical keys are not interchangeable.
 */
export const folder: ScreenFolder = {
  'vio/assemble-split/create': () => require('#/screens/vio/assemble-split/create'),
  'vio/assemble-split/edit': () => require('#/screens/vio/assemble-split/edit'),
  'vio/assemble-split/goods': () => require('#/screens/vio/assemble-split/goods'),
  'vio/assemble-split/order': () => require('#/screens/vio/assemble-split/order'),
  'vio/assemble-split/orders': () => require('#/screens/vio/assemble-split/orders'),
  'vio/assemble-split/preselect': () => require('#/screens/vio/assemble-split/preselect'),
};
