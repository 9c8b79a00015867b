// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps ten report/goods-report keys to loaders. Branches and goods each have a second key ending
 * in -deep, which loads a module of its own, not the plain one with an option. Since the loaders
 * take no arguments, whatever a screen needs to know has to reach it some other way.
 */
export const folder: ScreenFolder = {
  'report/goods-report/branches': () => require('#/screens/report/goods-report/branches'),
  'report/goods-report/branches-deep': () => require('#/screens/report/goods-report/branches-deep'),
  'report/goods-report/brands': () => require('#/screens/report/goods-report/brands'),
  'report/goods-report/categories': () => require('#/screens/report/goods-report/categories'),
  'report/goods-report/data': () => require('#/screens/report/goods-report/data'),
  'report/goods-report/departments': () => require('#/screens/report/goods-report/departments'),
  'report/goods-report/favorite': () => require('#/screens/report/goods-report/favorite'),
  'report/goods-report/flags': () => require('#/screens/report/goods-report/flags'),
  'report/goods-report/goods': () => require('#/screens/report/goods-report/goods'),
  'report/goods-report/goods-deep': () => require('#/screens/report/goods-report/goods-deep'),
};
