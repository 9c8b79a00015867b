// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps six fund/supplier-fund-accounts keys to deferred requires. The loaders wrapped onto a
 * second line work like the one-line ones: the arrow body is a bare expression, so the module is
 * returned. Adding braces without a return would make the loader yield undefined.
 */
export const folder: ScreenFolder = {
  'fund/supplier-fund-accounts/list': () => require('#/screens/fund/supplier-fund-accounts/list'),
  'fund/supplier-fund-accounts/payable-order-detail': () =>
    require('#/screens/fund/supplier-fund-accounts/payable-order-detail'),
  'fund/supplier-fund-accounts/payable-other-orders': () =>
    require('#/screens/fund/supplier-fund-accounts/payable-other-orders'),
  'fund/supplier-fund-accounts/payable-other-orders-params': () =>
    require('#/screens/fund/supplier-fund-accounts/payable-other-orders-params'),
  'fund/supplier-fund-accounts/payment-order-detail': () =>
    require('#/screens/fund/supplier-fund-accounts/payment-order-detail'),
  'fund/supplier-fund-accounts/supplier-list': () => require('#/screens/fund/supplier-fund-accounts/supplier-list'),
};
