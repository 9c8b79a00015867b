// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/replenish-guide/guide': () => require('#/screens/vio/replenish-guide/guide'),
};
