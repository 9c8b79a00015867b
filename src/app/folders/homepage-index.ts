// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'homepage/index': () => require('#/screens/homepage/index'),
};
