// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Holds the twelve fund/contact screens as key and loader pairs. Calling
 * folder['fund/contact/list']() runs the require and returns that module's whole exports object,
 * not a component picked out of it. Later calls get the same object, because require caches a
 * module once it has been evaluated.
 */
export const folder: ScreenFolder = {
  'fund/contact/balance-detail': () => require('#/screens/fund/contact/balance-detail'),
  'fund/contact/calculate-detail': () => require('#/screens/fund/contact/calculate-detail'),
  'fund/contact/detail': () => require('#/screens/fund/contact/detail'),
  'fund/contact/download-bill': () => require('#/screens/fund/contact/download-bill'),
  'fund/contact/freeze-details': () => require('#/screens/fund/contact/freeze-details'),
  'fund/contact/freeze-list': () => require('#/screens/fund/contact/freeze-list'),
  'fund/contact/list': () => require('#/screens/fund/contact/list'),
  'fund/contact/order-list': () => require('#/screens/fund/contact/order-list'),
  'fund/contact/recharge': () => require('#/screens/fund/contact/recharge'),
  'fund/contact/recharge-transfer': () => require('#/screens/fund/contact/recharge-transfer'),
  'fund/contact/record': () => require('#/screens/fund/contact/record'),
  'fund/contact/result': () => require('#/screens/fund/contact/result'),
};
