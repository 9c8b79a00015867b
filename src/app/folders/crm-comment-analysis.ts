// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'crm/comment-analysis/data': () => require('#/screens/crm/comment-analysis/data'),
  'crm/comment-analysis/detail': () => require('#/screens/crm/comment-analysis/detail'),
};
