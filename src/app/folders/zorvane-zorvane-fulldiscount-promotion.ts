// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-fulldiscount-promotion/coupon-detail': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/coupon-detail'),
  'zorvane/zorvane-fulldiscount-promotion/cycle-rule/index': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/cycle-rule/index'),
  'zorvane/zorvane-fulldiscount-promotion/detail': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/detail'),
  'zorvane/zorvane-fulldiscount-promotion/discount-setting': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/discount-setting'),
  'zorvane/zorvane-fulldiscount-promotion/extra-setting': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/extra-setting'),
  'zorvane/zorvane-fulldiscount-promotion/goods': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/goods'),
  'zorvane/zorvane-fulldiscount-promotion/orders': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/orders'),
  'zorvane/zorvane-fulldiscount-promotion/present-detail': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/present-detail'),
  'zorvane/zorvane-fulldiscount-promotion/search': () =>
    require('#/screens/zorvane/zorvane-fulldiscount-promotion/search'),
};
