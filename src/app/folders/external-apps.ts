// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'external-apps/index': () => require('#/screens/external-apps/index'),
};
