// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-goods-manage2/detail': () => require('#/screens/zorvane/zorvane-goods-manage2/detail'),
  'zorvane/zorvane-goods-manage2/groups': () => require('#/screens/zorvane/zorvane-goods-manage2/groups'),
};
