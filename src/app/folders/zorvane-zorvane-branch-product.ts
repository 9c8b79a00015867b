// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-branch-product/detail': () => require('#/screens/zorvane/zorvane-branch-product/detail'),
  'zorvane/zorvane-branch-product/list': () => require('#/screens/zorvane/zorvane-branch-product/list'),
  'zorvane/zorvane-branch-product/products-list': () =>
    require('#/screens/zorvane/zorvane-branch-product/products-list'),
};
