// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-hht/detail': () => require('#/screens/zorvane/zorvane-hht/detail'),
  'zorvane/zorvane-hht/distribution': () => require('#/screens/zorvane/zorvane-hht/distribution'),
  'zorvane/zorvane-hht/distribution-detail': () => require('#/screens/zorvane/zorvane-hht/distribution-detail'),
  'zorvane/zorvane-hht/first-discount': () => require('#/screens/zorvane/zorvane-hht/first-discount'),
  'zorvane/zorvane-hht/full-discount': () => require('#/screens/zorvane/zorvane-hht/full-discount'),
  'zorvane/zorvane-hht/good-setting': () => require('#/screens/zorvane/zorvane-hht/good-setting'),
  'zorvane/zorvane-hht/member': () => require('#/screens/zorvane/zorvane-hht/member'),
  'zorvane/zorvane-hht/orders': () => require('#/screens/zorvane/zorvane-hht/orders'),
  'zorvane/zorvane-hht/pick-date-setting': () => require('#/screens/zorvane/zorvane-hht/pick-date-setting'),
  'zorvane/zorvane-hht/wecom-discount': () => require('#/screens/zorvane/zorvane-hht/wecom-discount'),
};
