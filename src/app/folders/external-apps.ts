// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'external-apps/index': () => require('#/screens/external-apps/index'),
};
