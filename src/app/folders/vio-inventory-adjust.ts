// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Provides loaders for nine vio/inventory-adjust screens. The goods and search keys each have a
 * related- counterpart, related-goods and related-search, backed by its own module. An edit to the
 * plain screen therefore leaves the related one as it was, unless the two share code elsewhere.
 */
export const folder: ScreenFolder = {
  'vio/inventory-adjust/detail': () => require('#/screens/vio/inventory-adjust/detail'),
  'vio/inventory-adjust/goods': () => require('#/screens/vio/inventory-adjust/goods'),
  'vio/inventory-adjust/order': () => require('#/screens/vio/inventory-adjust/order'),
  'vio/inventory-adjust/orders': () => require('#/screens/vio/inventory-adjust/orders'),
  'vio/inventory-adjust/preselect': () => require('#/screens/vio/inventory-adjust/preselect'),
  'vio/inventory-adjust/related-goods': () => require('#/screens/vio/inventory-adjust/related-goods'),
  'vio/inventory-adjust/related-search': () => require('#/screens/vio/inventory-adjust/related-search'),
  'vio/inventory-adjust/scan-result': () => require('#/screens/vio/inventory-adjust/scan-result'),
  'vio/inventory-adjust/search': () => require('#/screens/vio/inventory-adjust/search'),
};
