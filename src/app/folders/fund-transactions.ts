// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Pairs four fund/transactions keys with loaders. Each require takes a literal path, which lets a
 * bundler find the screen at build time.
 */
export const folder: ScreenFolder = {
  'fund/transactions/branches': () => require('#/screens/fund/transactions/branches'),
  'fund/transactions/detail': () => require('#/screens/fund/transactions/detail'),
  'fund/transactions/list': () => require('#/screens/fund/transactions/list'),
  'fund/transactions/pay-types': () => require('#/screens/fund/transactions/pay-types'),
};
