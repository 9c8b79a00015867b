// Made by `npm run screens`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'retail/pos-discount-label/detail': () => require('#/screens/retail/pos-discount-label/detail'),
};
