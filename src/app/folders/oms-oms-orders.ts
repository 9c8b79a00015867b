// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps three oms/oms-orders keys to on-demand requires; the doubled oms is part of both key and
 * path.
 */
export const folder: ScreenFolder = {
  'oms/oms-orders/order': () => require('#/screens/oms/oms-orders/order'),
  'oms/oms-orders/replace-goods': () => require('#/screens/oms/oms-orders/replace-goods'),
  'oms/oms-orders/stores': () => require('#/screens/oms/oms-orders/stores'),
};
