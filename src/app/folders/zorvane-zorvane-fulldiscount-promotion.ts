// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-fulldiscount-promotion/goods': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/goods'),
  'zorvane/zorvane-fulldiscount-promotion/search': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/search'),
};
