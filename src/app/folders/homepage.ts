// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Registers 23 screens under homepage, each behind a function that requires its module when
 * called. The homepage/index key is not among them; it has its own table in homepage-index.ts, so
 * loading this table does not supply it. Lookup is by exact string: folder['homepage/web']()
 * returns the exports of #/screens/homepage/web, while a key that is not listed gives undefined,
 * and calling that throws. Spellings such as homepage/edit-usal-apps therefore have to stay the
 * same in the key, the require path and any code that asks for the screen.
 */
export const folder: ScreenFolder = {
  'homepage/about': () => require('#/screens/homepage/about'),
  'homepage/authorization': () => require('#/screens/homepage/authorization'),
  'homepage/card-sort-setting': () => require('#/screens/homepage/card-sort-setting'),
  'homepage/contact': () => require('#/screens/homepage/contact'),
  'homepage/contact-info': () => require('#/screens/homepage/contact-info'),
  'homepage/edit-to-do-list': () => require('#/screens/homepage/edit-to-do-list'),
  'homepage/edit-usal-apps': () => require('#/screens/homepage/edit-usal-apps'),
  'homepage/edit-usal-reports': () => require('#/screens/homepage/edit-usal-reports'),
  'homepage/goods-layout': () => require('#/screens/homepage/goods-layout'),
  'homepage/notice': () => require('#/screens/homepage/notice'),
  'homepage/notice-list': () => require('#/screens/homepage/notice-list'),
  'homepage/order-remind': () => require('#/screens/homepage/order-remind'),
  'homepage/price-level': () => require('#/screens/homepage/price-level'),
  'homepage/printer': () => require('#/screens/homepage/printer'),
  'homepage/printer-setting': () => require('#/screens/homepage/printer-setting'),
  'homepage/report-layout': () => require('#/screens/homepage/report-layout'),
  'homepage/request-order-remind': () => require('#/screens/homepage/request-order-remind'),
  'homepage/retail-remind': () => require('#/screens/homepage/retail-remind'),
  'homepage/scale': () => require('#/screens/homepage/scale'),
  'homepage/scale-setting': () => require('#/screens/homepage/scale-setting'),
  'homepage/storehouse': () => require('#/screens/homepage/storehouse'),
  'homepage/update-password': () => require('#/screens/homepage/update-password'),
  'homepage/web': () => require('#/screens/homepage/web'),
};
