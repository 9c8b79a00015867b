// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'download/index': () => require('#/screens/download/index'),
};
