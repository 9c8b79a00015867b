// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps five retail/pos-excess-price keys to loaders. The retail/pos-excess-special folder uses the
 * same five last segments, so it is the middle segment that decides which module a key loads.
 */
export const folder: ScreenFolder = {
  'retail/pos-excess-price/add-goods': () => require('#/screens/retail/pos-excess-price/add-goods'),
  'retail/pos-excess-price/detail': () => require('#/screens/retail/pos-excess-price/detail'),
  'retail/pos-excess-price/edit': () => require('#/screens/retail/pos-excess-price/edit'),
  'retail/pos-excess-price/extract-goods': () => require('#/screens/retail/pos-excess-price/extract-goods'),
  'retail/pos-excess-price/orders': () => require('#/screens/retail/pos-excess-price/orders'),
};
