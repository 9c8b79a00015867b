// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-newcomerpurchase-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-newcomerpurchase-promotion/detail'),
  'zorvane/zorvane-newcomerpurchase-promotion/extra-setting': () =>
    require('#/screens/zorvane/zorvane-newcomerpurchase-promotion/extra-setting'),
  'zorvane/zorvane-newcomerpurchase-promotion/good-setting': () =>
    require('#/screens/zorvane/zorvane-newcomerpurchase-promotion/good-setting'),
  'zorvane/zorvane-newcomerpurchase-promotion/orders': () =>
    require('#/screens/zorvane/zorvane-newcomerpurchase-promotion/orders'),
};
