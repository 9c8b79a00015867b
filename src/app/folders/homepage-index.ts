// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'homepage/index': () => require('#/screens/homepage/index'),
};
