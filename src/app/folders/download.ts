// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'download/index': () => require('#/screens/download/index'),
};
