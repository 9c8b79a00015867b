// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'zorvane/zorvane-hht/pick-date-setting': () => require('#/screens/zorvane/zorvane-hht/pick-date-setting'),
};
