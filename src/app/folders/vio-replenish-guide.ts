// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'vio/replenish-guide/guide': () => require('#/screens/vio/replenish-guide/guide'),
};
