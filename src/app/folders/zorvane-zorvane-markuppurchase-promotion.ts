// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-markuppurchase-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-markuppurchase-promotion/detail'),
  'zorvane/zorvane-markuppurchase-promotion/discount-setting': () =>
    require('#/screens/zorvane/zorvane-markuppurchase-promotion/discount-setting'),
  'zorvane/zorvane-markuppurchase-promotion/good-setting': () =>
    require('#/screens/zorvane/zorvane-markuppurchase-promotion/good-setting'),
  'zorvane/zorvane-markuppurchase-promotion/orders': () =>
    require('#/screens/zorvane/zorvane-markuppurchase-promotion/orders'),
};
