import { openedValues } from '#/trade/goods/company/editorValues';
import { plainProduct } from '#/trade/goods/company/openProduct';
import { SETTINGS } from '#backoffice/areas/companyGoods';
import type { Openings } from '#test/phone/openings/opening';

const record = { ...plainProduct(), item_num: 1001, item_name: '红富士苹果', unit_name: '公斤' };
const item = openedValues(record);
const specs = item.item_spec_list;

/** The pickers open without a choice. */
const open = { params: { value: [], editable: true, onChange: () => undefined } };
const one = { params: {} };

export const openings: Openings = {
  'setting-center/new-goods-info/brands': one,
  'setting-center/new-goods-info/categories': one,
  'setting-center/new-goods-info/departments': one,
  'setting-center/new-goods-info/units': { params: { immutableRate: true } },
  'setting-center/new-goods-info/unit-groups': one,
  'setting-center/new-goods-info/suppliers': one,
  'setting-center/new-goods-info/tax-codes': one,
  'setting-center/new-goods-info/supplier-agreements': { params: { value: [], supplier_num: 101 } },
  'setting-center/new-goods-info/business-scopes': open,
  'setting-center/new-goods-info/product-tags': open,
  'setting-center/new-goods-info/request-order-templates': open,
  'setting-center/goods-category/categories': one,
  'setting-center/goods-category/edit': { params: { category: { category_code: '99' } } },
  'setting-center/goods-category/result': { params: { type: 'success', title: '商品分类新增成功' } },
  'setting-center/goods-template/order': { params: { order: { itemFlagNum: 3, itemFlagName: '当季新品' } } },
  'setting-center/new-goods-info/select-code': {
    params: { item: { ...item, item_bars: [{ item_bar_code: '69', item_bar_rate: 1 }] }, editable: true },
  },
  'setting-center/new-goods-info/combine-product-list': {
    params: { item, value: [{ combined_item_num: record.item_num, quantity: 2, item: [record] }], editable: true },
  },
  'setting-center/new-goods-info/combine-product-edit': { params: { item, itemNums: [], editable: true } },
  'setting-center/new-goods-info/combine-product-spec': { params: { itemNum: '1001', mainFlag: true } },
  'setting-center/new-goods-info/detail': { params: { item: record, settingParams: SETTINGS } },
  'setting-center/new-goods-info/edit': { params: { item: record, settingParams: SETTINGS } },
  'setting-center/new-goods-info/other-prices': { params: { item } },
  'setting-center/new-goods-info/other-units': { params: { item } },
  'setting-center/new-goods-info/product-spec-list': { params: { item, value: specs, editable: true } },
  'setting-center/new-goods-info/product-spec-edit': { params: { item, specItems: specs, value: specs[0], index: 0 } },
  'setting-center/new-goods-info/repeat-code-name': {
    params: { items: [{ item_num: 1001, item_name: '红富士苹果' }] },
  },
  'setting-center/new-goods-info/repeat-spec-code-name': { params: { items: specs } },
  'setting-center/new-goods-info/highest-lowest-price-valid-content': {
    params: { items: [{ branch_num: 11, name: '人民路店', store_matrix_max_price: 9 }] },
  },
  'setting-center/new-goods-info/result': { params: { type: 'success', title: '操作成功' } },
};
