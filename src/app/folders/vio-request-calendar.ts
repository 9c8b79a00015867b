// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Fetches vio/request-calendar screen modules when asked. Repeated calls for one key return the
 * same cached exports, not a fresh copy.
 */
export const folder: ScreenFolder = {
  'vio/request-calendar/detail': () => require('#/screens/vio/request-calendar/detail'),
  'vio/request-calendar/order': () => require('#/screens/vio/request-calendar/order'),
  'vio/request-calendar/orders': () => require('#/screens/vio/request-calendar/orders'),
  'vio/request-calendar/result': () => require('#/screens/vio/request-calendar/result'),
};
