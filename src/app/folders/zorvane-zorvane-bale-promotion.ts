// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-bale-promotion/detail': () => require('#/screens/zorvane/zorvane-bale-promotion/detail'),
  'zorvane/zorvane-bale-promotion/orders': () => require('#/screens/zorvane/zorvane-bale-promotion/orders'),
};
