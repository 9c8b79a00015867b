// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'dealer/home': () => require('#/screens/dealer/home'),
};
