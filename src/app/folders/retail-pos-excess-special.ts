// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps six retail/pos-excess-special keys to loaders. Five last segments also occur under
 * retail/pos-excess-price, while item does not, so copying an entry between the two tables means
 * changing the folder in both the key and the require path.
 */
export const folder: ScreenFolder = {
  'retail/pos-excess-special/add-goods': () => require('#/screens/retail/pos-excess-special/add-goods'),
  'retail/pos-excess-special/detail': () => require('#/screens/retail/pos-excess-special/detail'),
  'retail/pos-excess-special/edit': () => require('#/screens/retail/pos-excess-special/edit'),
  'retail/pos-excess-special/extract-goods': () => require('#/screens/retail/pos-excess-special/extract-goods'),
  'retail/pos-excess-special/item': () => require('#/screens/retail/pos-excess-special/item'),
  'retail/pos-excess-special/orders': () => require('#/screens/retail/pos-excess-special/orders'),
};
