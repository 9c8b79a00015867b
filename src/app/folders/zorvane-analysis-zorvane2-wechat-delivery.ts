// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/analysis-zorvane2-wechat-delivery/data': () =>
    require('#/screens/zorvane/analysis-zorvane2-wechat-delivery/data'),
  'zorvane/analysis-zorvane2-wechat-delivery/detail': () =>
    require('#/screens/zorvane/analysis-zorvane2-wechat-delivery/detail'),
};
