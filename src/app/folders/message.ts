// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps four message keys to loaders, so a screen's module-level code waits until its loader runs.
 */
export const folder: ScreenFolder = {
  'message/detail': () => require('#/screens/message/detail'),
  'message/edit': () => require('#/screens/message/edit'),
  'message/list': () => require('#/screens/message/list'),
  'message/new-users': () => require('#/screens/message/new-users'),
};
