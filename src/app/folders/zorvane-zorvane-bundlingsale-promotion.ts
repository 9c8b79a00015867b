// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-bundlingsale-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-bundlingsale-promotion/detail'),
  'zorvane/zorvane-bundlingsale-promotion/list': () => require('#/screens/zorvane/zorvane-bundlingsale-promotion/list'),
};
