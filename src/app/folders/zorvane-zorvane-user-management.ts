// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-user-management/details': () => require('#/screens/zorvane/zorvane-user-management/details'),
};
