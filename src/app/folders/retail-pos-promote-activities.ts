// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps seven retail/pos-promote-activities keys to loaders. Six of the last segments also appear
 * under retail/pos-excess-special, and select-week is the one that does not. The full key keeps
 * the two sets from overwriting each other if the tables are merged.
 */
export const folder: ScreenFolder = {
  'retail/pos-promote-activities/add-goods': () => require('#/screens/retail/pos-promote-activities/add-goods'),
  'retail/pos-promote-activities/detail': () => require('#/screens/retail/pos-promote-activities/detail'),
  'retail/pos-promote-activities/edit': () => require('#/screens/retail/pos-promote-activities/edit'),
  'retail/pos-promote-activities/extract-goods': () => require('#/screens/retail/pos-promote-activities/extract-goods'),
  'retail/pos-promote-activities/item': () => require('#/screens/retail/pos-promote-activities/item'),
  'retail/pos-promote-activities/orders': () => require('#/screens/retail/pos-promote-activities/orders'),
  'retail/pos-promote-activities/select-week': () => require('#/screens/retail/pos-promote-activities/select-week'),
};
