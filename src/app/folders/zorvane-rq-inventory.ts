// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/rq-inventory/adjust-order': () => require('#/screens/zorvane/rq-inventory/adjust-order'),
  'zorvane/rq-inventory/detail': () => require('#/screens/zorvane/rq-inventory/detail'),
  'zorvane/rq-inventory/list': () => require('#/screens/zorvane/rq-inventory/list'),
  'zorvane/rq-inventory/lock-order': () => require('#/screens/zorvane/rq-inventory/lock-order'),
  'zorvane/rq-inventory/products-list': () => require('#/screens/zorvane/rq-inventory/products-list'),
  'zorvane/rq-inventory/sync-order': () => require('#/screens/zorvane/rq-inventory/sync-order'),
};
