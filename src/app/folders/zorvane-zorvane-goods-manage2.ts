// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-goods-manage2/branch-select': () => require('#/screens/zorvane/zorvane-goods-manage2/branch-select'),
  'zorvane/zorvane-goods-manage2/detail': () => require('#/screens/zorvane/zorvane-goods-manage2/detail'),
  'zorvane/zorvane-goods-manage2/goods': () => require('#/screens/zorvane/zorvane-goods-manage2/goods'),
  'zorvane/zorvane-goods-manage2/groups': () => require('#/screens/zorvane/zorvane-goods-manage2/groups'),
  'zorvane/zorvane-goods-manage2/search': () => require('#/screens/zorvane/zorvane-goods-manage2/search'),
  'zorvane/zorvane-goods-manage2/search-select-good': () =>
    require('#/screens/zorvane/zorvane-goods-manage2/search-select-good'),
  'zorvane/zorvane-goods-manage2/select-good': () => require('#/screens/zorvane/zorvane-goods-manage2/select-good'),
  'zorvane/zorvane-goods-manage2/total-inventory': () =>
    require('#/screens/zorvane/zorvane-goods-manage2/total-inventory'),
};
