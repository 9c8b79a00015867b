// Made by `npm run generate`.
import type { ScreenFolder } from '#/app/registry';

/**
 * Maps 29 setting-center/new-goods-info keys to loaders, so importing this large table evaluates
 * none of those screens through it. Several names come in close pairs that load different modules:
 * units and other-units, product-spec-edit and product-spec-list, repeat-code-name and
 * repeat-spec-code-name. The new-brand, new-department and new-unit screens are likewise separate
 * from the brands, departments and units ones. Key and require path must agree after the
 * #/screens/ prefix: setting-center/new-goods-info/units loads
 * #/screens/setting-center/new-goods-info/units. A path with no module behind it fails at bundling
 * or when required, whereas a misspelled key goes unnoticed until something looks it up.
 */
export const folder: ScreenFolder = {
  'setting-center/new-goods-info/brands': () => require('#/screens/setting-center/new-goods-info/brands'),
  'setting-center/new-goods-info/business-scopes': () =>
    require('#/screens/setting-center/new-goods-info/business-scopes'),
  'setting-center/new-goods-info/categories': () => require('#/screens/setting-center/new-goods-info/categories'),
  'setting-center/new-goods-info/combine-product-edit': () =>
    require('#/screens/setting-center/new-goods-info/combine-product-edit'),
  'setting-center/new-goods-info/combine-product-list': () =>
    require('#/screens/setting-center/new-goods-info/combine-product-list'),
  'setting-center/new-goods-info/combine-product-spec': () =>
    require('#/screens/setting-center/new-goods-info/combine-product-spec'),
  'setting-center/new-goods-info/departments': () => require('#/screens/setting-center/new-goods-info/departments'),
  'setting-center/new-goods-info/detail': () => require('#/screens/setting-center/new-goods-info/detail'),
  'setting-center/new-goods-info/edit': () => require('#/screens/setting-center/new-goods-info/edit'),
  'setting-center/new-goods-info/highest-lowest-price-valid-content': () =>
    require('#/screens/setting-center/new-goods-info/highest-lowest-price-valid-content'),
  'setting-center/new-goods-info/new-brand': () => require('#/screens/setting-center/new-goods-info/new-brand'),
  'setting-center/new-goods-info/new-department': () =>
    require('#/screens/setting-center/new-goods-info/new-department'),
  'setting-center/new-goods-info/new-unit': () => require('#/screens/setting-center/new-goods-info/new-unit'),
  'setting-center/new-goods-info/other-prices': () => require('#/screens/setting-center/new-goods-info/other-prices'),
  'setting-center/new-goods-info/other-units': () => require('#/screens/setting-center/new-goods-info/other-units'),
  'setting-center/new-goods-info/product-spec-edit': () =>
    require('#/screens/setting-center/new-goods-info/product-spec-edit'),
  'setting-center/new-goods-info/product-spec-list': () =>
    require('#/screens/setting-center/new-goods-info/product-spec-list'),
  'setting-center/new-goods-info/product-tags': () => require('#/screens/setting-center/new-goods-info/product-tags'),
  'setting-center/new-goods-info/repeat-code-name': () =>
    require('#/screens/setting-center/new-goods-info/repeat-code-name'),
  'setting-center/new-goods-info/repeat-spec-code-name': () =>
    require('#/screens/setting-center/new-goods-info/repeat-spec-code-name'),
  'setting-center/new-goods-info/request-order-templates': () =>
    require('#/screens/setting-center/new-goods-info/request-order-templates'),
  'setting-center/new-goods-info/result': () => require('#/screens/setting-center/new-goods-info/result'),
  'setting-center/new-goods-info/search-product': () =>
    require('#/screens/setting-center/new-goods-info/search-product'),
  'setting-center/new-goods-info/select-code': () => require('#/screens/setting-center/new-goods-info/select-code'),
  'setting-center/new-goods-info/supplier-agreements': () =>
    require('#/screens/setting-center/new-goods-info/supplier-agreements'),
  'setting-center/new-goods-info/suppliers': () => require('#/screens/setting-center/new-goods-info/suppliers'),
  'setting-center/new-goods-info/tax-codes': () => require('#/screens/setting-center/new-goods-info/tax-codes'),
  'setting-center/new-goods-info/unit-groups': () => require('#/screens/setting-center/new-goods-info/unit-groups'),
  'setting-center/new-goods-info/units': () => require('#/screens/setting-center/new-goods-info/units'),
};
