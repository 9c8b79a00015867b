// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

export const folder: ScreenFolder = {
  'common/retail/select-branch-group': () => require('#/screens/common/retail/select-branch-group'),
  'common/retail/select-branches': () => require('#/screens/common/retail/select-branches'),
  'common/retail/select-card-types': () => require('#/screens/common/retail/select-card-types'),
  'common/retail/select-category-goods': () => require('#/screens/common/retail/select-category-goods'),
  'common/retail/select-category-goods-search': () => require('#/screens/common/retail/select-category-goods-search'),
  'common/retail/select-crm-levels': () => require('#/screens/common/retail/select-crm-levels'),
  'common/retail/select-payment-types': () => require('#/screens/common/retail/select-payment-types'),
  'common/retail/select-pos-auth': () => require('#/screens/common/retail/select-pos-auth'),
  'common/retail/select-pos-role': () => require('#/screens/common/retail/select-pos-role'),
  'common/retail/select-promotion-goods': () => require('#/screens/common/retail/select-promotion-goods'),
  'common/retail/select-sales-man': () => require('#/screens/common/retail/select-sales-man'),
  'common/retail/select-schedule': () => require('#/screens/common/retail/select-schedule'),
};
