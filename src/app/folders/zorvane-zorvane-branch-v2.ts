// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-branch-v2/detail': () => require('#/screens/zorvane/zorvane-branch-v2/detail'),
  'zorvane/zorvane-branch-v2/list': () => require('#/screens/zorvane/zorvane-branch-v2/list'),
};
