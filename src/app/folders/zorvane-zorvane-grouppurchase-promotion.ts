// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-grouppurchase-promotion/crowds': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/crowds'),
  'zorvane/zorvane-grouppurchase-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/detail'),
  'zorvane/zorvane-grouppurchase-promotion/distribution': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/distribution'),
  'zorvane/zorvane-grouppurchase-promotion/distribution-detail': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/distribution-detail'),
  'zorvane/zorvane-grouppurchase-promotion/good-setting': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/good-setting'),
  'zorvane/zorvane-grouppurchase-promotion/group-data': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/group-data'),
  'zorvane/zorvane-grouppurchase-promotion/member': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/member'),
  'zorvane/zorvane-grouppurchase-promotion/orders': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/orders'),
  'zorvane/zorvane-grouppurchase-promotion/pick-type-select': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/pick-type-select'),
  'zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting': () =>
    require('#/screens/zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting'),
};
