// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-capture-image/detail': () => require('#/screens/zorvane/zorvane-capture-image/detail'),
  'zorvane/zorvane-capture-image/image': () => require('#/screens/zorvane/zorvane-capture-image/image'),
  'zorvane/zorvane-capture-image/main': () => require('#/screens/zorvane/zorvane-capture-image/main'),
};
