// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-mix-product/detail': () => require('#/screens/zorvane/zorvane-mix-product/detail'),
  'zorvane/zorvane-mix-product/goods': () => require('#/screens/zorvane/zorvane-mix-product/goods'),
  'zorvane/zorvane-mix-product/search': () => require('#/screens/zorvane/zorvane-mix-product/search'),
};
