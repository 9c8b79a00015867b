// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-user-management/details': () => require('#/screens/zorvane/zorvane-user-management/details'),
};
