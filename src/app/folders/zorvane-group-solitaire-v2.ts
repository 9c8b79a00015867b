// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/group-solitaire-v2/create': () => require('#/screens/zorvane/group-solitaire-v2/create'),
  'zorvane/group-solitaire-v2/distribution': () => require('#/screens/zorvane/group-solitaire-v2/distribution'),
  'zorvane/group-solitaire-v2/distribution-detail': () =>
    require('#/screens/zorvane/group-solitaire-v2/distribution-detail'),
  'zorvane/group-solitaire-v2/first-discount': () => require('#/screens/zorvane/group-solitaire-v2/first-discount'),
  'zorvane/group-solitaire-v2/full-discount': () => require('#/screens/zorvane/group-solitaire-v2/full-discount'),
  'zorvane/group-solitaire-v2/good-setting': () => require('#/screens/zorvane/group-solitaire-v2/good-setting'),
  'zorvane/group-solitaire-v2/group-count': () => require('#/screens/zorvane/group-solitaire-v2/group-count'),
  'zorvane/group-solitaire-v2/group-data': () => require('#/screens/zorvane/group-solitaire-v2/group-data'),
  'zorvane/group-solitaire-v2/member': () => require('#/screens/zorvane/group-solitaire-v2/member'),
  'zorvane/group-solitaire-v2/orders': () => require('#/screens/zorvane/group-solitaire-v2/orders'),
  'zorvane/group-solitaire-v2/pay-type': () => require('#/screens/zorvane/group-solitaire-v2/pay-type'),
  'zorvane/group-solitaire-v2/pick-date-setting': () =>
    require('#/screens/zorvane/group-solitaire-v2/pick-date-setting'),
  'zorvane/group-solitaire-v2/poster-setting': () => require('#/screens/zorvane/group-solitaire-v2/poster-setting'),
  'zorvane/group-solitaire-v2/settings': () => require('#/screens/zorvane/group-solitaire-v2/settings'),
  'zorvane/group-solitaire-v2/wecom-discount': () => require('#/screens/zorvane/group-solitaire-v2/wecom-discount'),
  'zorvane/group-solitaire-v2/zorvane-media': () => require('#/screens/zorvane/group-solitaire-v2/zorvane-media'),
};
