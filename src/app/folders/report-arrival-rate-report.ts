// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs three report/arrival-rate-report keys with loaders. The import of ScreenFolder is
 * type-only, so it adds no runtime dependency on the registry.
 */
export const folder: ScreenFolder = {
  'report/arrival-rate-report/branches': () => require('#/screens/report/arrival-rate-report/branches'),
  'report/arrival-rate-report/data': () => require('#/screens/report/arrival-rate-report/data'),
  'report/arrival-rate-report/goods': () => require('#/screens/report/arrival-rate-report/goods'),
};
