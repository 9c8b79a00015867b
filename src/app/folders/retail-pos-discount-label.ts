// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'retail/pos-discount-label/detail': () => require('#/screens/retail/pos-discount-label/detail'),
};
