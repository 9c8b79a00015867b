// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-massbargain-promotion/coupon-detail': () =>
    require('#/screens/zorvane/zorvane-massbargain-promotion/coupon-detail'),
  'zorvane/zorvane-massbargain-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-massbargain-promotion/detail'),
  'zorvane/zorvane-massbargain-promotion/orders': () =>
    require('#/screens/zorvane/zorvane-massbargain-promotion/orders'),
};
