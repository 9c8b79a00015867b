// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/group-solitaire-v2/group-count': () => require('#/screens/zorvane/group-solitaire-v2/group-count'),
  'zorvane/group-solitaire-v2/pay-type': () => require('#/screens/zorvane/group-solitaire-v2/pay-type'),
  'zorvane/group-solitaire-v2/pick-date-setting': () =>
    require('#/screens/zorvane/group-solitaire-v2/pick-date-setting'),
  'zorvane/group-solitaire-v2/poster-setting': () => require('#/screens/zorvane/group-solitaire-v2/poster-setting'),
  'zorvane/group-solitaire-v2/zorvane-media': () => require('#/screens/zorvane/group-solitaire-v2/zorvane-media'),
};
