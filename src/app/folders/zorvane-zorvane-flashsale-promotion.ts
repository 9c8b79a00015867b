// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-flashsale-promotion/detail': () => require('#/screens/zorvane/zorvane-flashsale-promotion/detail'),
  'zorvane/zorvane-flashsale-promotion/flash-hours': () =>
    require('#/screens/zorvane/zorvane-flashsale-promotion/flash-hours'),
  'zorvane/zorvane-flashsale-promotion/good-settings': () =>
    require('#/screens/zorvane/zorvane-flashsale-promotion/good-settings'),
  'zorvane/zorvane-flashsale-promotion/orders': () => require('#/screens/zorvane/zorvane-flashsale-promotion/orders'),
  'zorvane/zorvane-flashsale-promotion/settings': () =>
    require('#/screens/zorvane/zorvane-flashsale-promotion/settings'),
};
