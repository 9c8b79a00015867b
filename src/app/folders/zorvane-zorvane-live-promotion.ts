// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-live-promotion/detail': () => require('#/screens/zorvane/zorvane-live-promotion/detail'),
  'zorvane/zorvane-live-promotion/goods': () => require('#/screens/zorvane/zorvane-live-promotion/goods'),
  'zorvane/zorvane-live-promotion/orders': () => require('#/screens/zorvane/zorvane-live-promotion/orders'),
};
