// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-limitdiscount-promotion/cycle-rule': () =>
    require('#/screens/zorvane/zorvane-limitdiscount-promotion/cycle-rule'),
  'zorvane/zorvane-limitdiscount-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-limitdiscount-promotion/detail'),
  'zorvane/zorvane-limitdiscount-promotion/extra-setting': () =>
    require('#/screens/zorvane/zorvane-limitdiscount-promotion/extra-setting'),
  'zorvane/zorvane-limitdiscount-promotion/good-setting': () =>
    require('#/screens/zorvane/zorvane-limitdiscount-promotion/good-setting'),
  'zorvane/zorvane-limitdiscount-promotion/orders': () =>
    require('#/screens/zorvane/zorvane-limitdiscount-promotion/orders'),
};
