// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/group-solitaire-v2/poster-setting': () => require('#/screens/zorvane/group-solitaire-v2/poster-setting'),
  'zorvane/group-solitaire-v2/zorvane-media': () => require('#/screens/zorvane/group-solitaire-v2/zorvane-media'),
};
