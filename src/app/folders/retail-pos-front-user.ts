// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Connects three retail/pos-front-user keys to loaders; the edit and detail screens are separate
 * modules, loaded independently of each other.
 */
export const folder: ScreenFolder = {
  'retail/pos-front-user/detail': () => require('#/screens/retail/pos-front-user/detail'),
  'retail/pos-front-user/edit': () => require('#/screens/retail/pos-front-user/edit'),
  'retail/pos-front-user/orders': () => require('#/screens/retail/pos-front-user/orders'),
};
